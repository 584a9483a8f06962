using Ironvale.Combat.Items;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Net;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Brings crates of water by parachute, one after the other. With each comes a helicopter with robbers. The player has to reach
/// the crates.
/// </summary>
internal sealed class Pods : InTurn
{
    /// <summary>The time that a crate takes to fall, in seconds.</summary>
    private const float FallTime = 6.5f;

    /// <summary>The distance in metres between the crate and the place where the robbers get out.</summary>
    private const float Aside = 7;

    private static readonly Mesh Water = BuildWater();

    // The arrows and rings of the present attempt.
    private readonly List<SceneObject> placed = [];
    private readonly List<BehaviourTree> helicopters = [];

    public HeightField Land { get; init; } = null!;

    /// <summary>The place where the helicopters come from and return to.</summary>
    public Vector3 Base { get; init; }

    /// <summary>The number of robbers that come with each crate.</summary>
    public int Robbers { get; init; } = 2;

    protected override bool IsDone => placed.TrueForAll(static one => !one.IsAlive());

    public static void Place(HeightField land, Vector3 from, float pause, params (float X, float Z)[] places)
    {
        var pods = new SceneObject("Pods");
        foreach (var (x, z) in places)
            new SceneObject("Place", pods).Position = land.On(x, z);
        pods.Add(new Pods { Land = land, Base = from, Pause = pause, ShowsNext = true });
    }

    public override void unSpawn()
    {
        base.unSpawn();
        foreach (var one in placed)
        {
            if (one.IsAlive())
                one.Destroy();
        }
        placed.Clear();
        helicopters.Clear();
    }

    protected override void Happen(SceneObject place)
    {
        var at = place.Position;
        Drop(at);
        Send(at);
        var arrow = MissionArrow.Template.Place(at);
        placed.Add(arrow);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(FallTime), () =>
        {
            if (!placed.Remove(arrow))
                return;
            arrow.Destroy();
            var prize = new Goal(at.X, at.Z) { Radius = 3, IsPrize = true }.Place(Land);
            // The crate hides the water until a shot breaks it.
            new SceneObject("Water", prize).Add(new MeshRenderer { Mesh = Water });
            placed.Add(prize);
        }));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        for (var i = helicopters.Count - 1; i >= 0; i--)
        {
            var isThere = Pool.Require(Util.k_Pool).IsTaken(helicopters[i].Object);
            if (isThere && !helicopters[i].Get<bool>("ExtractDone"))
                continue;
            if (isThere)
                Util.RemoveNetworkInstance(helicopters[i].Object, pDestroy: false);
            helicopters.RemoveAt(i);
        }
    }

    private static void Drop(Vector3 at)
    {
        var pool = Pool.Require(Util.k_Pool);
        var carrier = pool.Take(CrateCarrier.Template, at).Require<Hotdrop>();
        carrier.InitPositions(at);
        var crate = pool.Take(SupplyCrate.Wanted, carrier.dropStartPosition);
        NetServer.Spawn(crate);
        carrier.dropObject = crate;
        NetServer.Spawn(carrier.Object);
    }

    /// <summary>Builds four large blue bottles, which fill a crate.</summary>
    private static Mesh BuildWater()
    {
        var b = new MeshBuilder().Vary(0.04f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.36f, -0.36f), (0.36f, -0.36f), (-0.36f, 0.36f), (0.36f, 0.36f)])
        {
            b.Plain(0x3FA9F0).Cylinder(new(x, 0, z), new(x, 0.95f, z), 0.32f, sides: 10, bevel: 0.05f)
                .Plain(0xBFE6FF).Cylinder(new(x, 0.42f, z), new(x, 0.54f, z), 0.335f, sides: 10)
                .Plain(0x3FA9F0).Cylinder(new(x, 0.95f, z), new(x, 1.15f, z), 0.3f, 0.12f, sides: 10)
                .Plain(0xF4F7FA).Cylinder(new(x, 1.15f, z), new(x, 1.3f, z), 0.13f, sides: 8);
        }
        return b.Build("water");
    }

    private void Send(Vector3 to)
    {
        var helicopter = Pool.Require(Util.k_Pool).Take(TransportHelicopter.Template, Base);
        NetServer.Spawn(helicopter);
        var orders = helicopter.Require<BehaviourTree>();
        orders.Set("ExtractPoint", to + Vector3.Normalize((Base - to) with { Y = 0 }) * Aside);
        orders.Set("ReturnPosition", Base);
        orders.Set("LandOnEnd", false);
        orders.Set("ExtractDone", false);
        orders.Set("SoldierType", SoldierType.Terrorist);
        orders.Set("NumberSoldiersToSpawn", Robbers);
        orders.Start();
        helicopters.Add(orders);
    }
}
