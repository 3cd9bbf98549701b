// The names of events and parameters that the attribution service knows.
#pragma once

namespace AFInAppEvents {

// The service's own.
inline constexpr char LEVEL_ACHIEVED[] = "af_level_achieved";
// The text on the right is what the service receives. Changing it starts a different name in the
// reports, while the identifier on the left matters only to the code.
inline constexpr char ADD_PAYMENT_INFO[] = "af_add_payment_info";
inline constexpr char ADD_TO_CART[] = "af_add_to_cart";
// The text joins the last two words that the identifier parts.
inline constexpr char ADD_TO_WISH_LIST[] = "af_add_to_wishlist";
inline constexpr char COMPLETE_REGISTRATION[] = "af_complete_registration";
inline constexpr char TUTORIAL_COMPLETION[] = "af_tutorial_completion";
inline constexpr char INITIATED_CHECKOUT[] = "af_initiated_checkout";
inline constexpr char PURCHASE[] = "af_purchase";
inline constexpr char RATE[] = "af_rate";
inline constexpr char SEARCH[] = "af_search";
// Plural in the text but singular in the identifier, so pass the constant rather than typing the
// name from memory.
inline constexpr char SPENT_CREDIT[] = "af_spent_credits";
inline constexpr char ACHIEVEMENT_UNLOCKED[] = "af_achievement_unlocked";
inline constexpr char CONTENT_VIEW[] = "af_content_view";
inline constexpr char TRAVEL_BOOKING[] = "af_travel_booking";
inline constexpr char SHARE[] = "af_share";
inline constexpr char INVITE[] = "af_invite";
inline constexpr char LOGIN[] = "af_login";
inline constexpr char RE_ENGAGE[] = "af_re_engage";
inline constexpr char UPDATE[] = "af_update";
inline constexpr char OPENED_FROM_PUSH_NOTIFICATION[] = "af_opened_from_push_notification";
inline constexpr char LOCATION_CHANGED[] = "af_location_changed";
inline constexpr char LOCATION_COORDINATES[] = "af_location_coordinates";
inline constexpr char ORDER_ID[] = "af_order_id";
inline constexpr char FIRST_TIME_PURCHASE[] = "af_first_time_purchase";
// Names of this kind label a value inside an event rather than the event itself: LEVEL, for
// example, goes with LEVEL_ACHIEVED.
inline constexpr char LEVEL[] = "af_level";
inline constexpr char SCORE[] = "af_score";
inline constexpr char SUCCESS[] = "af_success";
inline constexpr char PRICE[] = "af_price";
inline constexpr char CONTENT_TYPE[] = "af_content_type";
inline constexpr char CONTENT_ID[] = "af_content_id";
inline constexpr char CONTENT_LIST[] = "af_content_list";
// Accompanies REVENUE with a three-letter ISO 4217 code, such as EUR.
inline constexpr char CURRENCY[] = "af_currency";
inline constexpr char QUANTITY[] = "af_quantity";
inline constexpr char REGSITRATION_METHOD[] = "af_registration_method";
inline constexpr char PAYMENT_INFO_AVAILIBLE[] = "af_payment_info_available";
inline constexpr char MAX_RATING_VALUE[] = "af_max_rating_value";
inline constexpr char RATING_VALUE[] = "af_rating_value";
inline constexpr char SEARCH_STRING[] = "af_search_string";
inline constexpr char DATE_A[] = "af_date_a";
inline constexpr char DATE_B[] = "af_date_b";
inline constexpr char DESTINATION_A[] = "af_destination_a";
inline constexpr char DESTINATION_B[] = "af_destination_b";
inline constexpr char DESCRIPTION[] = "af_description";
inline constexpr char CLASS[] = "af_class";
inline constexpr char EVENT_START[] = "af_event_start";
inline constexpr char EVENT_END[] = "af_event_end";
// Shortened in the text, as is the longitude below: af_lat and af_long.
inline constexpr char LATITUDE[] = "af_lat";
inline constexpr char LONGTITUDE[] = "af_long";
inline constexpr char CUSTOMER_USER_ID[] = "af_customer_user_id";
inline constexpr char VALIDATED[] = "af_validated";
// The service adds up income from this key. PRICE only describes an item and does not count as
// income.
inline constexpr char REVENUE[] = "af_revenue";
inline constexpr char RECEIPT_ID[] = "af_receipt_id";
// PARAM_1 to PARAM_10 have no fixed meaning. Senders of the same event must agree on what a slot
// holds, or its values cannot be compared.
inline constexpr char PARAM_1[] = "af_param_1";
inline constexpr char PARAM_2[] = "af_param_2";
inline constexpr char PARAM_3[] = "af_param_3";
inline constexpr char PARAM_4[] = "af_param_4";
inline constexpr char PARAM_5[] = "af_param_5";
inline constexpr char PARAM_6[] = "af_param_6";
inline constexpr char PARAM_7[] = "af_param_7";
inline constexpr char PARAM_8[] = "af_param_8";
inline constexpr char PARAM_9[] = "af_param_9";
inline constexpr char PARAM_10[] = "af_param_10";

// The game's additions.
inline constexpr char AD_REWARD_REQUESTED[] = "br_ad_rv_requested";
// The br_ad_rv names follow an ad from request through start to completion, so comparing their
// counts shows where viewers drop out.
inline constexpr char AD_REWARD_INITIATED[] = "br_ad_rv_initiated";
inline constexpr char AD_REWARD_COMPLETED[] = "br_ad_rv_completed";
inline constexpr char AD_INTERSTITIAL_REQUESTED[] = "br_ad_interstitial_requested";
inline constexpr char AD_INTERSTITIAL_IMPRESSION[] = "br_ad_interstitial_impression";
inline constexpr char AD_INTERSTITIAL_CLICK[] = "br_ad_interstitial_click";
inline constexpr char AD_INTERSTITIAL_EXIT[] = "br_ad_interstitial_exit";
// Upper case, unlike its neighbours, and the same text as AppEventManager::KEY_INTERNAL_USER_ID.
// The two must stay equal for the player's id to remain under one key.
inline constexpr char BR_UID[] = "BR_UID";
inline constexpr char BR_SCENE[] = "br_scene";
inline constexpr char BR_PLACEMENTID[] = "br_placementID";
inline constexpr char BR_AD_COMPLETED[] = "br_ad_completed";
inline constexpr char BR_REWARD[] = "br_reward";
inline constexpr char BR_REWARD_TYPE[] = "br_reward_type";
// Sent as af_ad_impression, so the service shows it under that name and not among the br_ names.
inline constexpr char AD_REQUESTED[] = "af_ad_impression";

}  // namespace AFInAppEvents
