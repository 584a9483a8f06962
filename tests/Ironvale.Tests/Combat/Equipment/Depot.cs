using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Shields;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Equipment;

/// <summary>What the tests of equipment do on the server and the clients of a match.</summary>
internal static class Depot
{
    private static readonly List<(float Amount, string By, Weapon Weapon)> Hits = [];

    private static TankManager Own => GameManager.s_Tanks.Single(static tank => tank.m_PlayerIdentity!.IsLocalPlayer);

    /// <summary>Returns the values that the game's files give a kind of equipment.</summary>
    public static Values ValuesOf(ArtefactType kind)
    {
        var definition = ArtefactLibrary.DefinitionOf(kind);
        return new Values(
            1 + definition.addCount, definition.rangeView, definition.weapon,
            InventoryManager.Instance!.GetItem(definition.weapon).m_MaxDamage,
            definition.GameObjectPrefab?.Original.Get<HealthCustom>()?.startingHealth ?? 0, definition.maxPerItem);
    }

    /// <summary>Lets a tank use other equipment than before, on the server, as when it returns to the battle.</summary>
    public static void BeginLife(string tank) => Front.Tank(tank).m_Instance.Require<SecondaryWeapon>().ForgetUsed();

    /// <summary>Equips one item alone on a client, as a player does between two lives.</summary>
    public static void Equip(string item)
    {
        var player = PlayerDataManager.Instance!;
        var upgrade = UpgradeLibrary.nonConsumableList.FindByName(item)!;
        IItemUpgrade[] owned = [];
        player.AddNonConsumableItems("", upgrade, ref owned, "test", pAutoSave: false);
        player.ClearSlots();
        player.addInSlot(upgrade, pMaxSlot: 2);
        var items = player.GetSlotsInUse();
        var vehicle = TankLibrary.GetTankDataForId(Own.m_LandVehicle!.vehicleID);
        Own.m_Instance.Require<SecondaryWeapon>()
            .ChangeSecondaryWeapon(vehicle, ArtefactLibrary.Instance!.GetArtefactInSlot(items));
        Own.m_PlayMove!.ReplaceInstanceItensInSlot(items);
    }

    /// <summary>
    /// Buys a vehicle with five slots and fills them with equipment. Then selects the player's first vehicle, which has two.
    /// </summary>
    public static void FitLargeVehicle()
    {
        const string large = "beaver";
        var player = PlayerDataManager.Instance!;
        foreach (var vehicle in (string[])[large, GameConsts.k_DefaultVehicleTutorial])
            player.SetTankUnlocked(vehicle, pUnlock: true, "test", "", pRestore: true, pAutoSave: false);
        player.ClearSlots();
        IItemUpgrade[] owned = [];
        foreach (var name in (string[])["INC_Mine", "INC_SeekEnemy", "INC_mgStand", "INC_radar", "INC_ShieldGenerator4"])
        {
            var item = UpgradeLibrary.nonConsumableList.FindByName(name)!;
            player.AddNonConsumableItems("", item, ref owned, "test", pAutoSave: false);
            player.addInSlot(item, TankLibrary.GetTankDataForId(large).maxSlots);
        }
        player.SelectedTank = GameConsts.k_DefaultVehicleTutorial;
    }

    /// <summary>The kinds of mines and other equipment that the client's player can place.</summary>
    public static string OnBoard => string.Join(", ", Own.m_Instance.Require<SecondaryWeapon>()
        .GetStock().Select(static kind => kind.artefactType));

    /// <summary>How many of the selected item the client's player has left.</summary>
    public static int Stock => Own.m_Instance.Require<SecondaryWeapon>().GetItensCount();

    public static void Press(Key key) => InputFeed.Press(key);

    public static void Release(Key key) => InputFeed.Release(key);

    /// <summary>The coins from this match that the client's player has.</summary>
    public static int Coins => PlayerDataManager.Instance!.roundCurrency;

    /// <summary>Presses a key on a client, so that the match doesn't take its player for absent.</summary>
    public static void Stir()
    {
        InputFeed.Press(Key.C);
        InputFeed.Release(Key.C);
    }

    /// <summary>
    /// Puts a tank somewhere. Call this on the device that drives the tank. For a long way, call it on the server too, where
    /// the tank would otherwise arrive only when it can have driven there.
    /// </summary>
    public static void Put(string tank, Vector3 at)
    {
        var instance = Front.Tank(tank).m_Instance;
        instance.SetPose(at, Quaternion.Identity);
        if (NetServer.IsActive)
            instance.Require<KvoNetworkTransform>().lastSyncTime = 0;
    }

    /// <summary>Keeps the server's bots from acting by themselves, and crates and helicopters from coming.</summary>
    public static void KeepPeace()
    {
        CrateSpawner.Instance!.DeactivateSpawner();
        Scenes.FindFirst<Visitor>()!.Enabled = false;
        foreach (var tank in GameManager.s_Tanks.Where(static tank => tank.m_IsBot))
            tank.behaviorTree!.Stop();
    }

    /// <summary>Makes a bot on the server want to use one kind of equipment and nothing else.</summary>
    public static void Want(string bot, ArtefactType kind)
    {
        var mind = Front.Tank(bot).behaviorTree!;
        mind.Asset = TreeAsset.Read(
            "launch", $$"""{ "run": { "LaunchArtefact": { "Kinds": ["{{kind}}"], "LeastPause": 0, "LongestPause": 0 } } }""");
        mind.Start();
    }

    /// <summary>Everything that players and bots have placed: its net id, kind, owner and health.</summary>
    public static string Describe() => string.Join(
        '\n', Scenes.FindAll<NetObject>().Where(static one => one.NetId != NetObject.None).OrderBy(static one => one.NetId)
            .Select(static one => (one.NetId, one.Object, Owner: OwnerOf(one.Object)))
            .Where(static one => one.Owner is not null)
            .Select(static one => $"{one.NetId} {one.Object.Template} of {NameOf(one.Owner)} {Health(one.Object)}"));

    /// <summary>Returns where the last thing that an owner placed is.</summary>
    public static Vector3 PlaceOf(string owner) =>
        Scenes.FindAll<NetObject>().Where(one => NameOf(OwnerOf(one.Object)) == owner).MaxBy(static one => one.NetId)!.Position;

    /// <summary>Repairs a tank, takes away its armour and shield, and makes the server note from now on what hurts it.</summary>
    public static void WatchHits(string tank)
    {
        Hits.Clear();
        var health = Front.Tank(tank).m_Health!;
        health.RestoreHealth(1000);
        health.armor = health.addOnArmor = health.shieldLevel = 0;
        health.onTakeDamage -= Note;
        health.onTakeDamage += Note;
    }

    public static (float Amount, string By, Weapon Weapon) BestHit =>
        Hits.OrderByDescending(static hit => hit.Amount).FirstOrDefault();

    /// <summary>Lists the equipment that only this device knows, with its owner.</summary>
    public static string OnThisDevice() => string.Join(", ", Scenes.FindAll<Component>().OfType<IOwner>()
        .Where(static one => one is EnemyFinder or OwnerRadar or OwnerSatellite or OwnerShieldAutoRegeneration)
        .Select(static one => $"{one.GetType().Name} of {NameOf(one.owner)}"));

    public static float ShieldOf(string tank) => Front.Tank(tank).m_Health!.shieldLevel;

    /// <summary>Drops coins on the server.</summary>
    public static void DropCoins(Vector3 at, byte count) => CoinParty.Burst(CoinShower.Template, at, Quaternion.Identity, count);

    public static bool SeesCoins => CoinParty.FindCoin(Vector3.Zero, 100) is not null;

    /// <summary>Throws smoke on the server.</summary>
    public static void ThrowSmoke(Vector3 at) =>
        NetServer.Spawn(Pool.Require(Util.k_Pool).Take(Projectiles.GreeSmokeGranade, at));

    /// <summary>Returns the places of all things of a kind.</summary>
    public static Vector3[] PlacesOf<T>() where T : Component => [.. Scenes.FindAll<T>().Select(static one => one.Position)];

    /// <summary>Destroys on the server everything that was placed, the shells in flight, and crates.</summary>
    public static void ClearAway()
    {
        foreach (var one in Scenes.FindAll<NetObject>())
        {
            if (OwnerOf(one.Object) is null && one.Object.Get<Trajectory>() is null && one.Object.Get<PeakupCrate>() is null)
                continue;
            if (one.Object.Get<HealthCustom>() is { } health)
                health.InternalSelfDestory();
            else
                Util.RemoveNetworkInstance(one.Object, pDestroy: false);
        }
    }

    private static void Note(float amount, SceneObject? by, Weapon weapon) => Hits.Add((amount, NameOf(by), weapon));

    private static string Health(SceneObject one) => one.Get<HealthCustom>() is { } health ? $"{health.currentHealth:0}" : "-";

    private static string NameOf(SceneObject? tank) => GameManager.FindTankByInstance(tank)?.GetName() ?? "";

    private static SceneObject? OwnerOf(SceneObject one) =>
        one.Get<MineActivation>() is not null ? one.Require<Explosion>().owner
        : one.Get<artefactUnit>() is not null ? one.Get<IOwner>()?.owner
        : null;

    /// <param name="Stock">How many pieces a player can launch who has bought no more of them.</param>
    /// <param name="View">The distance in metres at which the equipment notices an enemy.</param>
    /// <param name="Weapon">The weapon that hurts the enemy.</param>
    /// <param name="Damage">The damage of a full hit to a target without armour.</param>
    /// <param name="Health">The health of the equipment; 0 for equipment that can't be shot at.</param>
    /// <param name="Limit">How many an owner can have at the same time; 0 for any number.</param>
    public sealed record Values(int Stock, float View, Weapon Weapon, float Damage, float Health, int Limit);
}
