/*
 * Checks what two members of a lobby see of each other and how long one may keep the other
 * waiting. The constructor lets a simulated friend open a lobby on the test master and this
 * device's player join it. Tests then act through the real menus or through the friend's
 * connection, step the game loop so that messages get across, and compare the screen with the
 * properties that arrived at the friend.
 */
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Online;

/// <summary>A lobby with this device's player and a friend.</summary>
public sealed class WaitingLobbyTests : OnlineScreenTest
{
    private readonly JoinedLobby friend;

    public WaitingLobbyTests()
    {
        friend = OpenLobby();
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)friend.Id }, null);
        GameLoop.StepFor(0.5);
    }

    /// <summary>
    /// Finds the player from the friend's side, so its properties are those that went through the
    /// master. Single throws unless exactly one member besides the friend is there.
    /// </summary>
    private LobbyMemberData Own => friend.Members.Values.Single(member => member.Username != friend.Data.CurrentUserUsername);

    /// <summary>Whether the match begins. In these tests the lobby then finds no game server, and says so.</summary>
    private bool HasBegun => CurrentPanel == "Lobby" && Windows.AnyModalActive();

    [Fact]
    public void Friends_see_who_is_in_the_garage_and_wait_only_for_a_limited_time()
    {
        Click("Garage");
        // A whole minute in the garage does nothing as long as the friend isn't ready. The limit
        // of 45 seconds starts with the friend's ready status: the garage is still open after 44
        // seconds, and the match has begun after 46.
        GameLoop.StepFor(60);
        Assert.Equal(("Garage", "garage"), (CurrentPanel, Own.Properties["whereabouts"]));
        friend.SetReadyStatus(true);
        GameLoop.StepFor(1);
        Assert.True(WindowsManager.ExistToast(Strings.GetValue("LobbyPanel.hurry", 45)));
        GameLoop.StepFor(43);
        Assert.Equal("Garage", CurrentPanel);
        GameLoop.StepFor(2);
        Assert.True(HasBegun);
    }

    [Fact]
    public void A_player_with_a_worn_vehicle_does_not_delay_the_friends_for_long()
    {
        var player = PlayerDataManager.Instance!;
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 95);
        // Going to the garage and back opens the lobby anew with the worn vehicle.
        Click("Garage");
        Click("Back");
        friend.SetReadyStatus(true);
        GameLoop.StepFor(17);
        Assert.Equal(("Repair", "repair"), (CurrentPanel, Own.Properties["whereabouts"]));
        Assert.False(HasBegun);
        // Together with the 17 seconds above, the match has begun 63 seconds after the friend got
        // ready, although nobody has repaired anything.
        GameLoop.StepFor(46);
        Assert.True(HasBegun);
    }

    [Fact]
    public void A_vehicle_that_a_match_has_worn_out_is_repaired_before_the_next_one()
    {
        var lobby = Windows.currentPanel!.Object;
        // Switching the lobby off and on again imitates a match in between, during which the
        // vehicle loses 95 points. The remaining 5 also reach the friend.
        lobby.Active = false;
        var player = PlayerDataManager.Instance!;
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 95);
        lobby.Active = true;
        GameLoop.StepFor(16);
        Assert.Equal(("Repair", "5"), (CurrentPanel, Own.Properties[GameConsts.k_VehicleData_durability]));
    }

    [Fact]
    public void Friends_see_new_paint_only_on_the_chosen_vehicle()
    {
        var player = PlayerDataManager.Instance!;
        player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        var skin = Own.Properties[GameConsts.k_VehicleData_skin];
        // The hornet is unlocked but not selected, so its paint must not replace the one that the
        // friend sees.
        player.ChangeSkin("hornet", "dune");
        GameLoop.StepFor(0.5);
        Assert.Equal(skin, Own.Properties[GameConsts.k_VehicleData_skin]);
        player.ChangeSkin(player.SelectedTank, "frost");
        GameLoop.StepFor(0.5);
        Assert.Equal("frost", Own.Properties[GameConsts.k_VehicleData_skin]);
    }

    [Fact]
    public void A_friend_who_leaves_is_no_longer_shown()
    {
        Assert.Equal(2, Rows());
        friend.Leave();
        GameLoop.StepFor(0.5);
        Assert.Equal(1, Rows());

        int Rows() => Windows.currentPanel!.Object.GetAllInTree<UIRowLobbyUserEntry>().Count();
    }

    [Fact]
    public void A_friends_name_may_contain_any_characters()
    {
        // The name has 112 characters and begins with a markup tag. The row may show 32 of them
        // and no opening bracket, so a friend can neither change the text style nor burst the
        // layout.
        friend.SetMyProperty(GameConsts.k_playerName, "<size=99>Bob" + new string('!', 100));
        GameLoop.StepFor(0.5);
        var row = (UIRowLobbyUserEntry)LobbyManager.Instance!.users.Values.Single(static member => !member.isLocalPlayer);
        Assert.DoesNotContain('<', row.m_inName.Text);
        Assert.Equal(32, row.m_inName.Text.Length);
    }

    [Fact]
    public void The_last_of_several_quick_choices_stays_when_the_master_answers_slowly()
    {
        PlayerDataManager.Instance!.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        var own = (UIRowLobbyUserEntry)LobbyManager.Instance!.users.Values.Single(static member => member.isLocalPlayer);
        // With slow answers, the replies to the first choices arrive after the last choice has
        // been made. A menu that simply took them over would jump back.
        MemoryPeer.Lag = 0.2;
        for (var i = 0; i < 3; i++)
        {
            Click(own.m_bbColor!.Rect.ScreenArea.Centre);
            Click(own.m_nextVehicle!.Rect.ScreenArea.Centre);
            Click("NextMap");
        }
        var chosen = Choice();
        // Looks every tenth of a second for a whole second, so that even a brief jump back is
        // noticed. Only then is the choice compared with what the friend has received.
        for (var i = 0; i < 10; i++)
        {
            GameLoop.StepFor(0.1);
            Assert.Equal(chosen, Choice());
        }
        Assert.Equal(
            chosen,
            (Own.Properties[GameConsts.k_playerColor], Own.Properties[GameConsts.k_VehicleData_vehicleID],
                friend.Properties[SvmDictKeys.SceneName]));

        (string, string, string) Choice() => (
            "#" + own.playerColor.ToHex(), own.vehicleData.vehicleID, GameSettings.Instance!.map!.sceneName);
    }
}
