using Ironvale.Combat.Items;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Brings crates of water by parachute to the places of its object's children, one after the other. With each comes a helicopter
/// with robbers. The player has to reach the crates.
/// </summary>
internal sealed class Pods : Component, INetworkSpawn
{
    /// <summary>Seconds of play from one crate to the next.</summary>
    private const float Pause = 20;

    /// <summary>The time that a crate takes to fall, in seconds.</summary>
    private const float FallTime = 6.5f;

    /// <summary>The distance in metres between the crate and the place where the robbers get out.</summary>
    private const float Aside = 7;

    // A helicopter that has done its work disappears when it is this many metres outside the picture. Until then it climbs, at
    // this speed in metres per second.
    private const float Length = 8;
    private const float Climb = 7;

    // The crates of the present attempt that the player still has to reach, each with its ring.
    private readonly List<(SceneObject Crate, SceneObject Ring)> open = [];
    private readonly List<BehaviourTree> helicopters = [];
    private readonly Queue<Vector3> places = [];
    private float left;

    public HeightField Land { get; init; } = null!;

    /// <summary>
    /// The place where the helicopters come from and return to. It must lie on the map, because they find no way from outside.
    /// If the player sees the place, they come from a hidden one near it.
    /// </summary>
    public Vector3 Base { get; init; }

    /// <summary>The number of robbers that come with each crate.</summary>
    public int Robbers { get; init; } = 2;

    public Signal<SceneObject> onSpawn { get; } = new();

    public static void Place(HeightField land, Vector3 from, params (float X, float Z)[] places)
    {
        var pods = new SceneObject("Pods");
        foreach (var (x, z) in places)
            new SceneObject("Place", pods).Position = land.On(x, z);
        pods.Add(new Pods { Land = land, Base = from });
    }

    public void Spawn()
    {
        left = 0;
        foreach (var place in Object.Children)
            places.Enqueue(place.Position);
    }

    public void unSpawn()
    {
        places.Clear();
        foreach (var (crate, ring) in open)
        {
            ring.Alive()?.Destroy();
            Util.RemoveNetworkInstance(crate, pDestroy: false);
        }
        open.Clear();
        helicopters.Clear();
    }

    protected override void OnEnabled() => GameManager.s_NetworkSpawnInChield.Add(this);

    protected override void OnDisabled() => GameManager.s_NetworkSpawnInChield.Remove(this);

    private void SendCrate(Vector3 at)
    {
        var crate = Drop(at);
        Send(at);
        var ring = PlaceRing(at);
        open.Add((crate, ring));
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(FallTime), () =>
        {
            if (!open.Contains((crate, ring)))
                return;
            // The crate is fixed to its place, so that vehicles can't push it out of its ring.
            crate.Require<Body>().IsKinematic = true;
            ring.Require<Collider>().Enabled = true;
        }));
    }

    protected override void OnFrame()
    {
        if (places.Count > 0 && GameManager.Instance is { state: GameState.Playing } && (left -= Clock.FrameTime) <= 0)
        {
            left += Pause;
            SendCrate(places.Dequeue());
        }
        for (var i = open.Count - 1; i >= 0; i--)
        {
            if (open[i].Ring.IsAlive())
                continue;
            open[i].Crate.Require<PeakupCrate>().DestryCrater();
            open.RemoveAt(i);
        }
        for (var i = helicopters.Count - 1; i >= 0; i--)
        {
            var isThere = Pool.Require(Util.k_Pool).IsTaken(helicopters[i].Object);
            if (isThere && !helicopters[i].Get<bool>("ExtractDone"))
                continue;
            if (isThere && Camera.Main?.Shows(helicopters[i].Position, Length) == true)
            {
                helicopters[i].Object.Require<NavigationAgent>().BaseOffset += Climb * Clock.FrameTime;
                continue;
            }
            if (isThere)
                Util.RemoveNetworkInstance(helicopters[i].Object, pDestroy: false);
            helicopters.RemoveAt(i);
        }
    }

    /// <summary>Places a ring where a crate will land. Reaching it counts only after the crate has landed.</summary>
    private SceneObject PlaceRing(Vector3 at)
    {
        var ring = new Goal(at.X, at.Z) { Radius = 3, IsPrize = true }.Place(Land);
        ring.Require<Collider>().Enabled = false;
        return ring;
    }

    private static SceneObject Drop(Vector3 at)
    {
        var pool = Pool.Require(Util.k_Pool);
        var carrier = pool.Take(CrateCarrier.Template, at).Require<Hotdrop>();
        carrier.InitPositions(at);
        var crate = pool.Take(SupplyCrate.Wanted, carrier.dropStartPosition);
        NetServer.Spawn(crate);
        carrier.dropObject = crate;
        NetServer.Spawn(carrier.Object);
        return crate;
    }

    private void Send(Vector3 to)
    {
        var from = Entrance.Find(Base);
        var helicopter = Pool.Require(Util.k_Pool).Take(TransportHelicopter.Template, from);
        NetServer.Spawn(helicopter);
        var orders = helicopter.Require<BehaviourTree>();
        orders.Set("ExtractPoint", to + Vectors.AlongGround(from - to) * Aside);
        orders.Set("ReturnPosition", from);
        orders.Set("LandOnEnd", false);
        orders.Set("ExtractDone", false);
        orders.Set("SoldierType", SoldierType.Terrorist);
        orders.Set("NumberSoldiersToSpawn", Robbers);
        orders.Start();
        helicopters.Add(orders);
    }
}
