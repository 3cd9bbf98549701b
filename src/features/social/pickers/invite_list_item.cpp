/*
 * Draws one friend's row and reports its ticks to the picker, which keeps the selection. OnCreate
 * builds the widgets, and SetItem fills them and may do so again for another friend, so it has to
 * replace whatever the former one left behind.
 */
#include "features/social/pickers/invite_list_item.h"

#include "features/social/app_requests.h"
#include "features/social/profile_image_queue.h"
#include "net/network_manager.h"
#include "ui/theme.h"
#include "ui/ui_portrait.h"
#include "ui/widgets/toggle_button.h"

void InviteListItem::OnCreate() {
  Card(Row(Avatar(76).As(ImageProfile), Label().Left().Grow().As(TextName),
           Icon("icons/heart", 48).As(HeartIcon),
           CheckBox(&InviteListItem::OnValueChanged).As(toggleCheck)))
      .OnTap([this] { toggleCheck->Tap(); })
      .FillParent()
      .AddTo(*node);
}

void InviteListItem::SetItem(const FB_Friends_Data& fbFriensData, OnToggle onValueChanged,
                             bool defaultToggleValue, Type type) {
  messageType = type;
  userID = fbFriensData.id;
  eventToogle = std::move(onValueChanged);
  node->name = "Friend" + userID;
  TextName->text = fbFriensData.name;
  HeartIcon->SetActive(type == Type::AskLife);
  toggleCheck->SetIsOnWithoutNotify(defaultToggleValue);
  // Covers the former friend's picture at once. It stays if no picture arrives from the queue.
  ImageProfile->SetDefaultPortrait();
  ProfileImageQueue::Instance()->ReserveDownloadProfileImage(userID, fbFriensData.picture.data.url,
                                                             ImageProfile->imgPortrait);
}

void InviteListItem::OnPressSendButton() const {
  if (messageType == Type::Invite) AppRequests::kAskForLife.SendTo({userID});
  if (messageType == Type::SendLife) AppRequests::kSendLife.SendTo({userID});
}

void InviteListItem::OnValueChanged(bool toggle) {
  // The box has already flipped when this is called, so the opposite value puts it back. Notifying
  // would lead straight back into this method.
  if (NetworkManager::Instance()->isNetWorking) return toggleCheck->SetIsOnWithoutNotify(!toggle);
  eventToogle(userID, toggle);
}
