// The ids of all dialogs, the queue of those that wait for the screen, and the one on display. The
// last id in the queue is shown next, so a dialog that is interrupted queues itself first and the
// newcomer second. The queue outlives scenes.
#pragma once

// Gives dialogs their numbers and everyone the same queue and displayed id, through static calls
// that need no instance. The queue calls only change the list; opening the dialog is left to the
// caller that takes an id with GetNextPopup. PopupLayer writes POPUP_STATE as dialogs come and go,
// and it asks IsEmpty to decide whether its blocker stays up between two dialogs.
class POPUP_DEFINE {
 public:
  // Stands for an empty queue and also for a dialog without an id of its own. It is not the same
  // as 0, which POPUP_STATE holds while nothing is on display.
  static constexpr int POPUP_NONE = -1;
  // The ids run from 1 to 105, each used once. They must stay distinct, because the queue and
  // Popup::Displayed compare nothing but the number, and none may be 0 or -1, which have meanings
  // of their own.
  static constexpr int POPUP_LEVELINFO = 1;
  static constexpr int POPUP_ASKMOVE = 2;
  static constexpr int POPUP_COINSHOP = 3;
  static constexpr int POPUP_CONNECTION = 4;
  static constexpr int POPUP_INVITE = 5;
  static constexpr int POPUP_ITEMUNLOCK = 6;
  static constexpr int POPUP_LIFESHOP = 7;
  static constexpr int POPUP_LOADING = 8;
  static constexpr int POPUP_LOBBYITEMSHOP = 9;
  static constexpr int POPUP_MESSAGE = 10;
  static constexpr int POPUP_LOBBYOPTION = 11;
  static constexpr int POPUP_RANKING = 12;
  static constexpr int POPUP_SENDLIFE = 13;
  static constexpr int POPUP_SENDMOVE = 14;
  static constexpr int POPUP_ASKLIFE = 15;
  static constexpr int POPUP_CONTINUE = 16;
  static constexpr int POPUP_INGAMEOPTION = 17;
  static constexpr int POPUP_INGAMEITEMSHOP = 18;
  static constexpr int POPUP_ITEMUSE = 19;
  static constexpr int POPUP_LEVELCLEAR = 20;
  static constexpr int POPUP_LEVELFAIL = 21;
  static constexpr int POPUP_FACEBOOKSUCCESS = 22;
  static constexpr int POPUP_FULLLIFE = 23;
  static constexpr int POPUP_INGAMESTART = 24;
  static constexpr int POPUP_FACEBOOKLOGIN = 25;
  static constexpr int POPUP_FREELIFE = 26;
  // The league ids run from 27 to 35, but POPUP_LEAGUE_NOTICE is 91, so a range test would miss
  // it.
  static constexpr int POPUP_LEAGUERANKING = 27;
  static constexpr int POPUP_LEAGUESTARTINFORM = 28;
  static constexpr int POPUP_LEAGUEREWARDINFORM = 29;
  static constexpr int POPUP_LEAGUETIERSTEPINFORM = 30;
  static constexpr int POPUP_LEAGUEREWARD = 31;
  static constexpr int POPUP_LEAGUERESULT = 32;
  static constexpr int POPUP_LEAGUEREJOIN = 33;
  static constexpr int POPUP_LEAGUEREWARDINFROM_NONBEGINNER = 34;
  static constexpr int POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER = 35;
  static constexpr int POPUP_QUEST = 36;
  static constexpr int POPUP_QUESTCONINUE = 37;
  static constexpr int POPUP_BUNNYQUEST = 38;
  static constexpr int POPUP_STARTERPACK = 39;
  static constexpr int POPUP_REVIEW = 40;
  static constexpr int POPUP_REVIEW_SORRY = 41;
  static constexpr int POPUP_CROSSPROMOTION = 42;
  static constexpr int POPUP_AD_REWARD = 43;
  static constexpr int POPUP_AD_EXHAUSTED = 44;
  static constexpr int POPUP_QUIT = 45;
  static constexpr int POPUP_FORCEUPDATE = 46;
  static constexpr int POPUP_MINIMAP = 47;
  static constexpr int POPUP_TROPHYCONTEST = 48;
  static constexpr int POPUP_ITEMRECOMMEND = 49;
  static constexpr int POPUP_COINSALEINFO = 50;
  // The treasure ids run from 51 to 58, with POPUP_TREASURECONTINUE apart at 66.
  static constexpr int POPUP_TREASURELEVELINFO = 51;
  static constexpr int POPUP_TREASUREOPEN = 52;
  static constexpr int POPUP_TREASURELEVELCLEAR = 53;
  static constexpr int POPUP_TREASURELEVELFAIL = 54;
  static constexpr int POPUP_TREASUREREWARDINFO = 55;
  static constexpr int POPUP_TREASUREREWARD = 56;
  static constexpr int POPUP_TREASURECONNECTION = 57;
  static constexpr int POPUP_TREASUREEND = 58;
  static constexpr int POPUP_DULCIEHAPPINESS = 59;
  static constexpr int POPUP_FINDTOY = 60;
  static constexpr int POPUP_DULCIETUTORIAL = 61;
  static constexpr int POPUP_DAILYTUTORIAL = 62;
  // A different id from POPUP_COINSHOP, so the queue can hold both and IsContain for one says
  // nothing about the other.
  static constexpr int POPUP_COINSHOP_AD = 63;
  static constexpr int POPUP_QUESTREWARDMORE = 64;
  static constexpr int POPUP_WELCOMEBACK = 65;
  static constexpr int POPUP_TREASURECONTINUE = 66;
  static constexpr int POPUP_ONE_CLEAR = 67;
  static constexpr int POPUP_NOTICE = 68;
  static constexpr int POPUP_IAP_FAIL = 69;
  static constexpr int POPUP_IOS_PUSH_ASK = 70;
  static constexpr int POPUP_GACHA = 71;
  static constexpr int POPUP_COSTUME = 72;
  static constexpr int POPUP_GACHA_TUTORIAL = 73;
  static constexpr int POPUP_WELCOMEBACK_OVER7DAYS_REWARD = 74;
  static constexpr int POPUP_WELCOMEBACK_OVER7DAYS_INFORM = 75;
  static constexpr int POPUP_INVITEFRIENDS = 76;
  static constexpr int POPUP_SHAREINTRO = 77;
  static constexpr int POPUP_SHAREREWARD = 78;
  static constexpr int POPUP_AWS_CHALLENGE_INFO = 79;
  static constexpr int POPUP_AWS_CHALLENGE_PROGRESS = 80;
  static constexpr int POPUP_AWS_CHALLENGE_REWARD = 81;
  static constexpr int POPUP_PLAYTUTORIAL = 82;
  static constexpr int POPUP_EVENT_SALE = 83;
  static constexpr int POPUP_EVENT_SALE_COMPLETE = 84;
  static constexpr int POPUP_OPTIMOVE_TARGETING = 85;
  static constexpr int POPUP_CROWN_COMINGSOON = 86;
  static constexpr int POPUP_CROWN_INFO = 87;
  static constexpr int POPUP_CROWN_REWARD = 88;
  static constexpr int POPUP_CROWN_RANKING = 89;
  static constexpr int POPUP_SUCCESS_SHARE = 90;
  static constexpr int POPUP_LEAGUE_NOTICE = 91;
  static constexpr int POPUP_STUDIO_CROSSPROMOTION = 92;
  static constexpr int POPUP_PIGGY_BANK = 93;
  static constexpr int POPUP_DAILYMISSION_INFO = 94;
  static constexpr int POPUP_DAILYMISSION = 95;
  static constexpr int POPUP_DAILYMISSION_FX = 96;
  static constexpr int POPUP_TEAM_LOCK = 97;
  static constexpr int POPUP_TEAM_UNREGISTERED = 98;
  static constexpr int POPUP_TEAM_JOIN_INFO = 99;
  static constexpr int POPUP_TEAM_INFO = 100;
  static constexpr int POPUP_TEAM_INFO_EDIT = 101;
  static constexpr int POPUP_TEAM_REGISTERED = 102;
  static constexpr int POPUP_TEAM_CHANGE = 103;
  static constexpr int POPUP_TEAM_BAN = 104;
  // The highest id in use, so 106 is the next free one.
  static constexpr int POPUP_CONTINUE_3MOVE_AD = 105;

  // With 10 and then 3 queued, Add(10) changes nothing and 3 is still next.
  static void Add(int popupID);       // An id that is already queued keeps its place.
  static void PushLast(int popupID);  // Shown next, whether it was queued or not.
  static void MoveLast(int popupID);  // Shown next, but only if it was queued.
  // First means first to be shown, which is the back of the list.
  static void AddFirst(int popupID) { PushLast(popupID); }
  // The one call that can bring in a second copy of an id: Add looks for it first and PushLast
  // takes the old one out.
  static void Insert(int index, int popupID);  // Index 0 is shown last. Allows duplicates.
  // An id that is not queued is ignored, and a dialog on display stays open.
  static void Remove(int popupID);
  // Leaves POPUP_STATE alone. A blocker that was kept up only for the queue comes down in the
  // layer's next OnLateFrame.
  static void Clear();

  // Both answer POPUP_NONE for an empty queue.
  static int GetNextPopup();
  // Leaves the id in the queue, where GetNextPopup takes it out.
  static int PeekPopup();

  static bool IsEmpty() { return GetPopupCount() == 0; }
  static bool IsContain(int popupID) { return GetIndex(popupID) >= 0; }
  // In 4, 7, 9 the id 4 has index 0 and is shown last, while 9 has index 2. An id that is not
  // queued gives -1.
  static int GetIndex(int popupID);
  // Counts duplicates, and the displayed dialog only if its id is queued as well.
  static int GetPopupCount();

  // The dialog on display, from the start of its opening to the end of its closing; 0 for none.
  static int& POPUP_STATE();
  // Gives a copy, while POPUP_STATE gives a reference that can be written through.
  static int GetNowPopupState() { return POPUP_STATE(); }
  // True for -1 as well, which a dialog without an id sets when it opens on a free screen.
  static bool IsDisplayed() { return POPUP_STATE() != 0; }

  // Writes the queue as one log entry, where Log writes one for each id. Both are silent when it
  // is empty.
  static void Print();
  static void Log();
};
