/*
 * Both lookups read the shared board singleton, so they show its current state.
 */
#include "puzzle/board/global_data_manager.h"

Ref<HexaObject> BlockAt(DataPos cell) {
  return GlobalDataManager::Instance()->BlockDataList.At(cell);
}

Ref<TileObject> TileAt(DataPos cell) {
  return GlobalDataManager::Instance()->TileDataList.At(cell);
}
