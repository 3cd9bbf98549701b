/*
 * Shows the picture and the message on a sheet and passes the player's choice to `completed`;
 * agreeing counts as Unknown, not as shared.
 */
#include "standins/social/local_share_sheet.h"

#include "engine/run.h"
#include "standins/stand_in_sheet.h"
#include "ui/theme.h"

void LocalShareSheet::Share(const Content& content) {
  Ref<Sprite> preview;
  const Widget sheet = Column(Heading("StandInShare_Title"), Divider(),
                              Icon().Size(480, 320).As(preview).Hidden(!content.picture),
                              Paragraph(Verbatim(content.message)).Hidden(content.message.empty()),
                              Paragraph("StandInShare_Notice"),
                              Row(Button("Button_Cancel", Hue::Grey, &StandInSheet::Cancel),
                                  Button("Button_OK", Hue::Blue, &StandInSheet::Agree)));
  // `preview` points to the icon only once the sheet above has been built, so the picture cannot
  // be set earlier.
  preview->picture = content.picture;
  StandInSheet::Show("ShareSheet", sheet,
                     {WholeRun(), [this](bool agreed) {
                        completed(agreed ? ShareResult::Unknown : ShareResult::Cancel);
                      }});
}
