// Two games, one after the other, against one server over real HTTP.
#include <chrono>
#include <thread>

#include "among_friends.h"
#include "standins/server/loopback_host.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"

namespace {

// The clock is driven but the wire is real, so each frame gives it a moment.
class Phone final : public Game {
 public:
  Phone(const GameOptions& options, const std::string& name) : Game(options) {
    device->identifier = name;
    // Frames take about a millisecond of real time but advance the game clock much further, so a
    // normal timeout could run out before the server has had time to answer.
    Client().timeout = 600;
    SignInToSocialNetwork(*this);
    OpenLobby();
  }

  // Waits until the control can be tapped, not just until it exists. Returning Phone keeps Press
  // available for chaining, which Game's own methods would not.
  Phone& Press(const std::string& path) {
    Until([&] { return CanTap(path); }).Run(0.8).Tap(path).Run(0.5);
    return *this;
  }

 private:
  void RunFrame() override {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Game::RunFrame();
  }

  void OpenLobby() {
    SignIn(*this);
    LifeManager::Instance()->StartLifeManager();
    Load("Lobby").Run(2);
    // Drops the dialogs still waiting and closes the one on display, so that the presses of a test
    // start from a free lobby.
    POPUP_DEFINE::Clear();
    if (POPUP_DEFINE::IsDisplayed()) PressBack().Run(1);
  }
};

TEST(TwoPlayers, SeeEachOtherAndPassALife) {
  const TemporaryFolder serverFolder, adasFolder, bensFolder;
  const SystemClock clock;
  StandInServer server(serverFolder.Path(), clock);
  // Without computer players, the only friends and messages are those of the two phones.
  server.GetWorld().hasComputerPlayers = false;
  const LoopbackHost host(server, 0);
  GameOptions adas{.dataFolder = adasFolder.Path()}, bens{.dataFolder = bensFolder.Path()};
  for (GameOptions* options : {&adas, &bens}) options->configuration.UseServer(host.Address());

  {
    // Ben has to exist on the server before Ada can have him as a friend. The scope ends his game
    // before hers begins, as only one runs at a time.
    const Phone ben(bens, "ben");
  }
  {
    Phone ada(adas, "ada");
    // The list counts the player too: Ada and Ben.
    EXPECT_EQ(NetworkManager::friendsList().size(), 2);
    ada.Press("LifeUI").Press("Button_AskFriends").Press("AskLifePopup/Send");
    ada.Press("RequestSheet/Button_Send").Run(2);
  }
  // The temporary phone lasts until the end of this statement, which covers accepting the request
  // and sending the life.
  Phone(bens, "ben").Press("Inbox").Press("Accept").Press("RequestSheet/Button_Send").Run(2);

  Phone ada(adas, "ada");
  // Makes room for the gift, which must bring the lives back to the maximum. The cancelled sheet
  // means that no life is sent back.
  LifeManager::Instance()->RemoveOneLife();
  ada.Press("Inbox").Press("Accept").Press("RequestSheet/Button_Cancel");
  ada.Until([] { return NetworkManager::messageList().empty(); });
  EXPECT_EQ(Lives(), LifeManager::maxLifeCount);
}

}  // namespace
