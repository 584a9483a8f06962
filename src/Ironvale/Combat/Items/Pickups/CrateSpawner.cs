using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Drops crates from the sky during a round. Each one comes down on a parachute, a <see cref="Hotdrop"/>. When a crate breaks, it
/// leaves an item on the ground.
/// </summary>
public sealed class CrateSpawner : Singleton<CrateSpawner>
{
    private const int k_MaxDraws = 300;

    private const float k_ProbeHeight = 500;
    private const float k_ProbeLength = 600;

    // The greatest distance between a crate and a place where a tank can stand, and the radius of such a place, in metres.
    private const float k_Tolerance = 0.5f;
    private const float k_TankRadius = 2;

    // Metres between a crate's landing place and the marked goals, so that no arrow seems to point at the crate.
    private const float k_Room = 8;

    // From at least so many of the twelve directions around an item, a tank can drive straight to it, so many metres.
    private const int k_FreeDirections = 4;
    private const float k_StraightWay = 8;

    // The unbroken crates, the oldest first.
    private readonly List<SceneObject> m_whole = [];

    private double m_nextDropTime;
    private int m_totalWeighting;

    /// <summary>Metres from the middle of the map within which crates land.</summary>
    public float m_dropRadius { get; set; } = 40;

    /// <summary>Seconds between two crates.</summary>
    public float m_dropInterval { get; set; } = 30;

    /// <summary>The greatest number of crates on the map. For each further one, the oldest unbroken crate is removed.</summary>
    public int m_mostCrates { get; set; } = 5;

    /// <summary>The radius of free sky that a crate needs, in metres.</summary>
    public float m_spherecastRadius { get; set; } = 3;

    /// <summary>The layers on which a crate may land.</summary>
    public int groundLayer { get; set; } = 1 << GameLayers.Ground;

    /// <summary>The template that carries a crate down.</summary>
    public Template? m_hotdropEffectPrefab { get; set; }

    public Template? m_CratePrefab { get; set; }

    public PowerupDefinition[] m_powerupsToSpawn { get; set; } = [];

    /// <summary>The template of the coins that each crate contains in addition to its item.</summary>
    public Template? m_coinPrefab { get; set; }

    public byte m_coinsInCrate { get; set; }

    public bool isSpawnerActive { get; private set; }

    /// <summary>Starts the spawner. The first crate comes after one interval.</summary>
    public void ActivateSpawner()
    {
        isSpawnerActive = true;
        m_nextDropTime = Clock.GameTime + m_dropInterval;
    }

    public void DeactivateSpawner() => isSpawnerActive = false;

    /// <summary>On the server: places one of the items that crates can contain, chosen at random.</summary>
    public void SpawnPowerup(Vector3 position)
    {
        if (m_totalWeighting > 0 && Pool.Find(Util.k_Pool) is { } pool)
            NetServer.Spawn(pool.Take(Choose().powerupPrefab, position));
    }

    protected override void OnFirstFrame() => m_totalWeighting = m_powerupsToSpawn.Sum(static one => one.dropWeighting);

    protected override void OnFrame()
    {
        if (!isSpawnerActive || !NetServer.IsActive || Clock.GameTime < m_nextDropTime)
            return;
        m_nextDropTime = Clock.GameTime + m_dropInterval;
        Drop();
    }

    private PowerupDefinition Choose() => m_powerupsToSpawn.WeightedSelection(m_totalWeighting, static one => one.dropWeighting);

    private void Drop()
    {
        if (m_hotdropEffectPrefab is not { } carrierTemplate || m_CratePrefab is not { } crateTemplate
            || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var to = FindDropPoint();
        var carrier = pool.Take(carrierTemplate, to).Require<Hotdrop>();
        carrier.InitPositions(to);
        var crate = pool.Take(crateTemplate, carrier.dropStartPosition);
        NetServer.Spawn(crate);
        crate.Get<PeakupCrate>()?.onDestroyCrate += OnCrateDestroyed;
        carrier.dropObject = crate;
        NetServer.Spawn(carrier.Object);
        MakeRoomFor(crate);
    }

    private void MakeRoomFor(SceneObject crate)
    {
        // Crates that disappeared in another way are in the pool, or were reused from it.
        m_whole.RemoveAll(one => one == crate || one is not { ActiveInTree: true });
        m_whole.Add(crate);
        if (m_whole.Count <= m_mostCrates)
            return;
        Util.RemoveNetworkInstance(m_whole[0]);
        m_whole.RemoveAt(0);
    }

    private void OnCrateDestroyed(SceneObject crate)
    {
        m_whole.Remove(crate);
        if (!NetServer.IsActive)
            return;
        var place = FindGround(crate.Position, groundLayer);
        SpawnPowerup(place);
        if (m_coinPrefab is { } coins && m_coinsInCrate > 0)
            CoinParty.Burst(coins, place, Quaternion.Identity, m_coinsInCrate);
    }

    /// <summary>
    /// Returns the place on the ground below a crate, which may have burst in the air. Its content has to lie there.
    /// </summary>
    internal static Vector3 FindGround(Vector3 crate, int layers) =>
        Probe.Ray(crate + Vector3.UnitY, -Vector3.UnitY, k_ProbeLength, layers, out var ground, triggers: false)
            ? ground.Point
            : crate;

    /// <summary>
    /// Returns a random place on open ground, away from the marked goals. If no attempt finds one, returns the
    /// last place that was tried, which may be unsuitable.
    /// </summary>
    internal Vector3 FindDropPoint()
    {
        var candidate = Vector3.Zero;
        for (var draw = 0; draw < k_MaxDraws; draw++)
        {
            var turned = Rotations.FromEuler(0, RandomSource.Shared.Between(0, 360), 0);
            candidate = Vector3.Transform(Vector3.UnitX, turned) * RandomSource.Shared.Between(0, m_dropRadius);
            var above = candidate + Vector3.UnitY * k_ProbeHeight;
            if (!Probe.Sphere(above, m_spherecastRadius, -Vector3.UnitY, k_ProbeLength, Probe.UsualLayers, out var hit))
                continue;
            candidate.Y = hit.Point.Y;
            if (groundLayer.IsInLayerMask(hit.Collider.Object) && CanBeReached(candidate) && IsOpen(candidate)
                && !MissionMark.s_List.Exists(mark => Vector3.Distance(mark.Position, candidate) < k_Room))
                break;
        }
        return candidate;
    }

    /// <summary>Whether tanks can drive straight to an item at the place from several sides, unlike at the end of a pier.</summary>
    internal static bool IsOpen(Vector3 place)
    {
        var map = NavigationMesh.Current;
        return map == NavigationMesh.Empty
            || (map.FindNearest(place, k_TankRadius, out var goal, k_TankRadius)
                && Enumerable.Range(0, 12).Count(hour => IsFree(goal, hour * 30)) >= k_FreeDirections);

        bool IsFree(Vector3 goal, float angle)
        {
            var start = goal + Vector3.Transform(k_StraightWay * Vector3.UnitZ, Rotations.FromEuler(0, angle, 0));
            return map.FindNearest(start, k_TankRadius, out var from, k_TankRadius) && !map.IsBlocked(from, goal, k_TankRadius);
        }
    }

    /// <summary>
    /// Whether a tank can stand at the place or right beside it. At the edge of a quay, for example, a crate would partly hang in
    /// the air.
    /// </summary>
    private static bool CanBeReached(Vector3 place) => NavigationMesh.Current == NavigationMesh.Empty
        || (NavigationMesh.Current.FindNearest(place, k_Tolerance, out var free, k_TankRadius)
            && MathF.Abs(free.Y - place.Y) < k_Tolerance);
}
