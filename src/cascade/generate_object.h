// The setting of a generator cell: up to three things that it makes besides ordinary pieces.
#pragma once

struct GenerateObject {
  int generateType = 0;  // The setting's number, 1 to 9.
  // The products' codes (see TileObject::GetGenerateType); 0 is no product.
  int type1 = 0, type2 = 0, type3 = 0;
  // The most that a cell makes of each; 0 is no limit.
  int show1 = 0, show2 = 0, show3 = 0;
  // Chances in percent.
  int prob1 = 0, prob2 = 0, prob3 = 0;
};
