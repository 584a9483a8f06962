using Ironvale.Combat.Items;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Match;

public class SlotTests : MatchTest
{
    [Fact]
    public void What_an_item_and_a_booster_both_bring_appears_once()
    {
        var player = PlayerDataManager.Instance!;
        IItemUpgrade[] owned = [];
        var generator = UpgradeLibrary.nonConsumableList.FindByName("INC_ShieldGenerator4")!;
        player.AddNonConsumableItems("", generator, ref owned, "test", pAutoSave: false);
        player.ClearSlots();
        player.addInSlot(generator, pMaxSlot: 2);
        var booster = UpgradeLibrary.ConsumableList.FindByName("BOOST_Shield2")!;
        player.AddConsumableItems(booster, "test", pAutoSave: false);
        player.addInBuffer(booster);

        StartMatch("FreeForAll");
        Assert.Single(Scenes.FindAll<OwnerShieldAutoRegeneration>());
    }
}
