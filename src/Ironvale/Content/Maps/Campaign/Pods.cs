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
/// Crates come down by parachute in turn, to be fetched. Robbers have seen them too: with each comes a helicopter full of them.
/// </summary>
internal sealed class Pods : InTurn
{
    /// <summary>Seconds that a crate hangs in the air.</summary>
    private const float FallTime = 6.5f;

    /// <summary>Seconds until the next crate comes for whoever has fetched all others.</summary>
    private const float QuickPause = 10;

    /// <summary>Metres beside the crate at which the robbers get out.</summary>
    private const float Aside = 7;

    // Marks and rings of this play.
    private readonly List<SceneObject> placed = [];
    private readonly List<BehaviourTree> helicopters = [];

    public HeightField Land { get; init; } = null!;

    /// <summary>Where the helicopters come from and go to.</summary>
    public Vector3 Base { get; init; }

    /// <summary>How many robbers come with each crate.</summary>
    public int Robbers { get; init; } = 2;

    public static void Place(HeightField land, Vector3 from, float pause, params (float X, float Z)[] places)
    {
        var pods = new SceneObject("Pods");
        foreach (var (x, z) in places)
            new SceneObject("Place", pods).Position = land.On(x, z);
        pods.Add(new Pods { Land = land, Base = from, Pause = pause });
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
            placed.Add(new Goal(at.X, at.Z) { Radius = 3, IsPrize = true }.Place(Land));
        }));
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (placed.Count > 0 && placed.TrueForAll(static one => !one.IsAlive()))
            Hasten(QuickPause);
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
        var crate = pool.Take(SupplyCrate.Template, carrier.dropStartPosition);
        NetServer.Spawn(crate);
        carrier.dropObject = crate;
        NetServer.Spawn(carrier.Object);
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
