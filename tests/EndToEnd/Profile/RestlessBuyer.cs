using Ironvale.Content.Catalogue;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.EndToEnd.Profile;

/// <summary>A program that buys everything that the game sells, one thing after the other, and prints when it begins.</summary>
internal static class RestlessBuyer
{
    public const string Role = "-buyEverything";

    public static int Run(string folder)
    {
        Log.ToConsole = false;
        DataFolder.Use(folder);
        GameWorld.Begin();
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        var player = services.Add<PlayerDataManager>();
        GameLoop.Step();
        player.AddCurrency(1_000_000, "test", "gift", pAutoSave: false);
        foreach (var number in (int[])[1, 2])
        {
            player.SaveDataAsync().Wait();
            Console.WriteLine(number);
        }
        foreach (var offer in AllOffers())
        {
            offer.Buy();
            GameLoop.Step();
        }
        Thread.Sleep(Timeout.Infinite);
        return 0;
    }

    /// <summary>
    /// Everything that a player can own only once, without what each has from the beginning. Its payments have ids that tell what
    /// was bought.
    /// </summary>
    private static IEnumerable<Offer> AllOffers()
    {
        for (var i = 0; i < TankLibrary.GetNumberOfDefinitions(); i++)
            yield return Offer.OfVehicle(TankLibrary.GetTankDataForIndex(i));
        foreach (var item in AllItems())
            yield return Offer.OfItem(item, TankLibrary.GetTankDataForIndex(0).id);
    }

    public static IEnumerable<IItemUpgrade> AllItems() =>
        UpgradeLibrary.DecalList.familyList.SelectMany(static family => family.itemList)
            .Concat(UpgradeLibrary.skinList.familyList.SelectMany(static family => family.itemList))
            .Concat(UpgradeLibrary.nonConsumableList.familyList.SelectMany(static family => family.itemList))
            .Where(static item =>
                item.itemName is not (GameConsts.k_selectTank or GameConsts.k_INC_SeekEnemy) && item.cost > 0);
}
