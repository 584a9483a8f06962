using Ironvale.Content.Catalogue;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

/// <summary>A program that has just been started, with a new player and the real catalogue.</summary>
public abstract class ProfileTest : GameTest
{
    protected const string Car = GameConsts.k_DefaultVehicleTutorial;

    protected ProfileTest() => Start();

    protected static PlayerDataManager Data => PlayerDataManager.Instance!;

    protected static DataStoreItem Player => Data.GetPlayerData(Data.CurrentUserID)!;

    /// <summary>Ends the program and starts it again with the saved files.</summary>
    protected static void Restart()
    {
        GameWorld.Begin(seed: 1, date: Clock.UtcNow);
        Start();
    }

    protected static void Save() => Data.SaveDataAsync().Wait();

    protected static void Own(params string[] vehicles)
    {
        foreach (var vehicle in vehicles)
            Data.SetTankUnlocked(vehicle, pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
    }

    protected static NonConsumableItem Upgrade(string name) => UpgradeLibrary.nonConsumableList.FindByName(name)!;

    private static void Start()
    {
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>();
        GameLoop.Step();
    }
}
