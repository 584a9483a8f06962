using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Content.Mines;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Items;

/// <summary>
/// What the tests of items do on the devices of a match, which are simulated in one test. Each client has a rover, a simple
/// vehicle, of its own.
/// </summary>
internal static class Playground
{
    private static readonly Template[] Templates =
    [
        Rover.Template, Rover.Loaded, Sentry.Template, PickupTemplates.Ammunition, PickupTemplates.Shield,
        PickupTemplates.Artefact, CoinShower.Template, SupplyCrate.Template, MineTemplates.MineMagnetic,
        MineTemplates.MineProximity,
    ];

    public static SmallMatch Match { get; } = new(PlaceAll, static connection =>
        NetServer.SetPlayer(connection, 0, Pool.Require(Util.k_Pool).Take(Rover.Loaded, new(0, 0, -20 * connection.Id))));

    /// <summary>The net ids of the vehicles that used items, as this device was told.</summary>
    public static List<uint> Users { get; } = [];

    /// <summary>The coins of this client's player.</summary>
    public static int Coins { get; private set; }

    /// <summary>The rover that this client owns.</summary>
    public static SceneObject Own => NetClient.Connection!.Owned.First().Object;

    public static uint OwnId => Own.Require<NetObject>().NetId;

    /// <summary>Places a copy of a template on the server and returns its net id.</summary>
    public static uint Place(Template template, Vector3 at, Action<SceneObject>? prepare = null)
    {
        var placed = Pool.Require(Util.k_Pool).Take(template, at);
        prepare?.Invoke(placed);
        NetServer.Spawn(placed);
        return placed.Require<NetObject>().NetId;
    }

    /// <summary>Returns a component of an object on this device; null once the object has left the network.</summary>
    public static T? Find<T>(uint netId) where T : Component => NetObject.Find(netId)?.Object.Get<T>();

    /// <summary>The health of this client's vehicle, and how many mines it has.</summary>
    public static (float Health, int Mines) State =>
        (Own.Require<HealthCustom>().currentHealth, Own.Require<SecondaryWeapon>().GetItensCount());

    /// <summary>Gives this client's vehicle room for one mine, but no mine.</summary>
    public static void CarryMine()
    {
        var mine = new ArtefactDefinition { artefactType = ArtefactType.TankMine, weapon = Weapon.TankMine };
        var stock = Own.Require<SecondaryWeapon>();
        stock.AddSecondaryWeapon(new TankTypeDefinition(), [mine]);
        stock.SetItensCount(mine.weapon, mine.artefactType, 0);
    }

    /// <summary>Makes the rovers the tanks of the match, on the server.</summary>
    public static void ListTanks()
    {
        foreach (var one in NetServer.Connections)
            GameManager.AddTank(
                one.Owned.First().Object, 1, new PlayerCard(new(""), "", Color.White), enable: false, enableControls: false,
                false);
    }

    /// <summary>Makes this client's player have collected that many coins in this round.</summary>
    public static void Earn(int coins)
    {
        new SceneObject("players").Add<PlayerDataManager>();
        PlayerDataManager.Instance!.OnCurrencyChanged += static (_, now) => Coins = now;
        PlayerDataManager.Instance.AddRoundCurrency("", coins);
    }

    /// <summary>Returns the visible coins of a coin shower: the index of each, and its horizontal velocity.</summary>
    public static (int Slot, Vector2 Speed)[] Lying(uint shower) => [.. Find<CoinParty>(shower)!.m_coinSystem.Particles.ToArray()
        .Select(static (coin, slot) => (coin, slot)).Where(static one => one.coin.Position.Y > -100)
        .Select(static one => (one.slot, new Vector2(one.coin.Velocity.X, one.coin.Velocity.Z)))];

    /// <summary>Describes the sentries, items, shields and coins on the server.</summary>
    public static string Describe() => string.Join(", ",
        $"{Scenes.FindAll<Sentry>().Count(static one => !one.Object.Require<HealthCustom>().IsDeath())} sentries",
        $"{Scenes.FindAll<UsingItemBase>().Count(static item => item.hasUsed)} items used",
        $"shields {string.Join('+', Scenes.FindAll<HealthCustom>().Select(static one => one.shieldLevel))}",
        $"{Scenes.FindAll<CoinParty>().Count} showers",
        $"{Scenes.FindAll<CoinParty>().Sum(CountFlying)} coins");

    private static int CountFlying(CoinParty shower) =>
        shower.m_coinSystem.Particles.ToArray().Count(static coin => coin.Position.Y > -100);

    private static void PlaceAll()
    {
        Users.Clear();
        new SceneObject("events").Add<TimeEventManager>();
        TimeEventManager.addListener("EVT.USEING_ITEM", static user => Users.Add((uint)user!));
        Arsenal.Place();
        Sentry.PlaceLibrary();
        foreach (var template in Templates)
            RegisterPoolNetwork.RegisterPrefab(template);
    }
}
