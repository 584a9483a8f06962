using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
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

/// <summary>What the peers do in the tests of equipment; it runs on them.</summary>
internal static class Depot
{
    private static readonly List<(float Amount, string By, Weapon Weapon)> Hits = [];

    private static TankManager Own => GameManager.s_Tanks.Single(static tank => tank.m_PlayerIdentity!.IsLocalPlayer);

    /// <summary>On a client: buys one item and takes nothing else along, as between two lives.</summary>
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

    /// <summary>On a client: how many of what is selected are left.</summary>
    public static int Stock => Own.m_Instance.Require<SecondaryWeapon>().GetItensCount();

    public static void Press(Key key) => InputFeed.Press(key);

    public static void Release(Key key) => InputFeed.Release(key);

    /// <summary>On a client: coins that its player has collected.</summary>
    public static int Coins => PlayerDataManager.Instance!.roundCurrency;

    /// <summary>On a client: or the match would take its player for somebody who has gone away.</summary>
    public static void Stir()
    {
        InputFeed.Press(Key.C);
        InputFeed.Release(Key.C);
    }

    /// <summary>
    /// On the peer that drives the tank, and on the server too if it is farther than anybody can have driven.
    /// </summary>
    public static void Put(string tank, Vector3 at)
    {
        var instance = Front.Tank(tank).m_Instance;
        instance.SetPose(at, Quaternion.Identity);
        if (NetServer.IsActive)
            instance.Require<KvoNetworkTransform>().lastSyncTime = 0;
    }

    /// <summary>On the server: the bots do nothing by themselves, and nobody else comes.</summary>
    public static void KeepPeace()
    {
        CrateSpawner.Instance!.DeactivateSpawner();
        Scenes.FindFirst<Visitor>()!.Enabled = false;
        foreach (var tank in GameManager.s_Tanks.Where(static tank => tank.m_IsBot))
            tank.behaviorTree!.Stop();
    }

    /// <summary>On the server: the bot's mind wants that and nothing else.</summary>
    public static void Want(string bot, ArtefactType kind)
    {
        var mind = Front.Tank(bot).behaviorTree!;
        mind.Asset = TreeAsset.Read(
            "launch", $$"""{ "run": { "LaunchArtefact": { "Kinds": ["{{kind}}"], "LeastPause": 0, "LongestPause": 0 } } }""");
        mind.Start();
    }

    /// <summary>All that players and bots have placed: its net id, kind, owner and health.</summary>
    public static string Describe() => string.Join(
        '\n', Scenes.FindAll<NetObject>().Where(static one => one.NetId != NetObject.None).OrderBy(static one => one.NetId)
            .Select(static one => (one.NetId, one.Object, Owner: OwnerOf(one.Object)))
            .Where(static one => one.Owner is not null)
            .Select(static one => $"{one.NetId} {one.Object.Template} of {NameOf(one.Owner)} {Health(one.Object)}"));

    /// <summary>Where the last thing of that owner is.</summary>
    public static Vector3 PlaceOf(string owner) =>
        Scenes.FindAll<NetObject>().Where(one => NameOf(OwnerOf(one.Object)) == owner).MaxBy(static one => one.NetId)!.Position;

    /// <summary>On the server: notes from now on what hurts a tank.</summary>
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

    /// <summary>What only its owner's device knows of: whose it is there.</summary>
    public static string OnThisDevice() => string.Join(", ", Scenes.FindAll<Component>().OfType<IOwner>()
        .Where(static one => one is EnemyFinder or OwnerRadar or OwnerSatellite or OwnerShieldAutoRegeneration)
        .Select(static one => $"{one.GetType().Name} of {NameOf(one.owner)}"));

    public static float ShieldOf(string tank) => Front.Tank(tank).m_Health!.shieldLevel;

    /// <summary>On the server.</summary>
    public static void DropCoins(Vector3 at, byte count) => CoinParty.Burst(CoinShower.Template, at, Quaternion.Identity, count);

    public static bool SeesCoins => CoinParty.FindCoin(Vector3.Zero, 100) is not null;

    /// <summary>On the server.</summary>
    public static void ThrowSmoke(Vector3 at) =>
        NetServer.Spawn(Pool.Require(Util.k_Pool).Take(Projectiles.GreeSmokeGranade, at));

    /// <summary>Where things of a kind are.</summary>
    public static Vector3[] PlacesOf<T>() where T : Component => [.. Scenes.FindAll<T>().Select(static one => one.Position)];

    /// <summary>On the server: destroys whatever has been placed, what it has fired, and crates.</summary>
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
}
