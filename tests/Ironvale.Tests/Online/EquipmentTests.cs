/*
 * Checks that the master server knows what a player has equipped. The test changes the slots, lets
 * LobbyManager send them, and reads the profile back with AskMaster, once before the mine is
 * equipped and once after it.
 */
using Ironvale.Combat.Items;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Online;

public class EquipmentTests : OnlineScreenTest
{
    [Fact]
    public void Game_servers_can_ask_the_master_what_a_player_has_equipped()
    {
        PlayerDataManager.Instance!.ClearSlots();
        LobbyManager.Instance!.SetMyRoundProperts(LobbyManager.getDefaultPlayerProperts(), null);
        Assert.DoesNotContain(ArtefactType.TankMine, AskMaster());
        PlayerDataManager.Instance.addInSlot(UpgradeLibrary.nonConsumableList.FindByName(GameConsts.k_INC_Mine)!, 2);
        LobbyManager.Instance.TellEquipment();
        Assert.Equal([ArtefactType.TankMine], AskMaster());
    }

    private static IReadOnlyList<ArtefactType> AskMaster()
    {
        var known = new ObservableDictionary(PlayerProfiles.SelectedVehicleProperty);
        // The callback can stay empty because the request fills `known` itself. The half second of
        // game time lets the answer arrive before it is read.
        Svm.Client.Profiles.GetProfileValues([known], static (_, _) => { });
        GameLoop.StepFor(0.5);
        return PlayerCard.Read(known.UnderlyingDictionary.ToDictionary(), out _)!.Equipment!;
    }
}
