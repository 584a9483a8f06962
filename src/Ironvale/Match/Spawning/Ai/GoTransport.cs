using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Infantry.Ai;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>
/// Sends a transport that brings soldiers to where the tanks fight. The task uses a transport that has nothing to do. If there is
/// none, it creates one at a place that is far from all tanks and from which a way leads to them, and removes it afterwards. The
/// task runs until the soldiers have got out and the transport has gone back, but for a minute at most. It always ends with
/// failure, so that the behaviour tree continues with its next task.
/// </summary>
public class GoTransport : TreeTask
{
    private const string k_ExtractDone = "ExtractDone";

    /// <summary>Seconds until the task gives up.</summary>
    private const float m_MaxTimeOut = 60;

    /// <summary>Metres around the middle of all tanks within which the soldiers get out.</summary>
    private const float k_DistIfInsideTank = 15;

    private const int k_Attempts = 20;

    /// <summary>How many random places are tried for a new transport. Most are too near to a tank.</summary>
    private const int k_PlacesTried = 60;

    /// <summary>
    /// Greatest distance of a new transport from the middle of the map, and its least distance from the nearest tank, in metres.
    /// </summary>
    private const float k_ArrivalDistance = 90;
    private const float k_LeastDistance = 50;

    /// <summary>Half the width in metres that a way must have for a transport.</summary>
    private const float k_Girth = 2;

    /// <summary>The template of a new transport.</summary>
    public Shared<Template>? PrefabVehicle;

    public Shared<SoldierType> SoldierType = Infantry.SoldierType.Military;

    /// <summary>The number of soldiers that the transport brings.</summary>
    public Shared<int> MaxSoldier = 0;

    /// <summary>Whether the transport returns to where it came from, instead of to <see cref="ReturnPoint"/>.</summary>
    public Shared<bool> returnToInitialPosition = true;

    public Shared<Vector3> ReturnPoint = Vector3.Zero;

    /// <summary>The area in which the soldiers may move, seen from above; empty for anywhere.</summary>
    public Shared<Rect> SoldierMaxBounds = default(Rect);

    /// <summary>
    /// The weapons from which each soldier gets a random one; by default those that soldiers of its kind usually carry.
    /// </summary>
    public Shared<WeaponMask> SoldierWeapon = default(WeaponMask);

    private readonly NavigationPath m_NavMeshPath = new();
    private BehaviourTree? m_BehaviorTreeTransport;
    private uint m_netId;
    private double m_startTime;
    private bool m_CreateObject;

    protected override void OnStart()
    {
        m_startTime = Clock.GameTime;
        m_CreateObject = false;
        m_BehaviorTreeTransport = LocateBerraviorTree();
        var to = GenerateExtractPoint(k_DistIfInsideTank);
        if (m_BehaviorTreeTransport is null && PrefabVehicle?.Value is { } template)
            m_BehaviorTreeTransport = Create(template, to);
        if (m_BehaviorTreeTransport is not { } tree)
            return;
        m_netId = tree.Object.Require<NetObject>().NetId;
        tree.Set("LandOnEnd", !m_CreateObject);
        tree.Set("ReturnPosition", returnToInitialPosition.Value ? tree.Object.Position : ReturnPoint.Value);
        tree.Set("SoldierType", SoldierType.Value);
        tree.Set(k_ExtractDone, false);
        tree.Set("SoldierMaxBounds", SoldierMaxBounds.Value);
        tree.Set("ExtractPoint", to);
        tree.Set("SoldierWeapon", SoldierWeapon.Value);
        tree.Set("NumberSoldiersToSpawn", MaxSoldier.Value);
        tree.Start();
    }

    protected override TaskResult OnTick() =>
        m_BehaviorTreeTransport is not { Object.ActiveInTree: true } tree || tree.Get<bool>(k_ExtractDone)
            || Clock.HasPassed(m_startTime, m_MaxTimeOut)
            ? TaskResult.Failure
            : TaskResult.Running;

    protected override void OnEnd()
    {
        var transport = m_BehaviorTreeTransport.Alive()?.Object;
        m_BehaviorTreeTransport = null;
        if (!m_CreateObject || transport is null)
            return;
        if (Clock.HasPassed(m_startTime, m_MaxTimeOut) && GameManager.Instance is { } match)
            match.ExecuteAfterTime(m_MaxTimeOut, () => Remove(transport, m_netId));
        else
            Remove(transport, m_netId);
    }

    /// <summary>Returns the behaviour tree of a waiting transport of the template's kind, or null if there is none.</summary>
    protected virtual BehaviourTree? LocateBerraviorTree() => PrefabVehicle?.Value?.Original switch
    {
        { } prefab when prefab.Get<LandVehicle>() is not null => FindLandTransport(),
        { } prefab when prefab.Get<Heli>() is not null => FindHeliTransport(),
        _ => null,
    };

    protected static BehaviourTree? FindLandTransport() =>
        FindIdle(static one => one.Get<LandVehicle>() is { m_VehicleType: VehicleType.Transport });

    protected static BehaviourTree? FindHeliTransport() =>
        FindIdle(static one => one.Get<Heli>() is { m_HeliType: HeliType.Transport });

    /// <summary>
    /// Returns a place that is far from all tanks and from which the transport can reach its goal; null if none is found.
    /// </summary>
    protected virtual Vector3? InitialPositioin(Vector3 to)
    {
        for (var i = 0; i < k_PlacesTried; i++)
        {
            var candidate = RandomSource.Shared.InDisc() * k_ArrivalDistance;
            if (NavigationMesh.Current.FindNearest(new Vector3(candidate.X, 0, candidate.Y), 6, out var place, k_Girth)
                && DistanceToTanks(place) >= k_LeastDistance
                && NavigationMesh.Current.FindPath(place, to, m_NavMeshPath, radius: k_Girth) == PathStatus.Complete)
                return place;
        }
        return null;
    }

    protected virtual Quaternion InitialRotation() => Quaternion.Identity;

    private static BehaviourTree? FindIdle(Predicate<SceneObject> isMeant)
    {
        foreach (var vehicle in GameManager.s_Vehicles)
        {
            if (vehicle.IsAlive() && vehicle.ActiveInTree && isMeant(vehicle) && vehicle.Get<BehaviourTree>() is { } tree
                && (tree.Status == TreeStatus.Inactive || tree.Get<bool>(k_ExtractDone)))
                return tree;
        }
        return null;
    }

    private static float DistanceToTanks(Vector3 place)
    {
        var nearest = float.PositiveInfinity;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.IsAlive)
                nearest = MathF.Min(nearest, Vector3.Distance(place, tank.m_Instance.Position));
        }
        return nearest;
    }

    // The pool may have reused the transport; then it has another network id.
    private static void Remove(SceneObject transport, uint netId)
    {
        if (transport.IsAlive() && netId != NetObject.None && transport.Get<NetObject>()?.NetId == netId)
            Util.RemoveNetworkInstance(transport, pDestroy: false);
    }

    private BehaviourTree? Create(Template template, Vector3 to)
    {
        if (InitialPositioin(to) is not { } place)
            return null;
        m_CreateObject = true;
        var transport = Pool.Require(Util.k_Pool).Take(template, place, InitialRotation());
        NetServer.Spawn(transport);
        return transport.Require<BehaviourTree>();
    }

    /// <summary>Returns a place near the middle of the living tanks, from which a straight way leads to one of them.</summary>
    private static Vector3 GenerateExtractPoint(float distance)
    {
        var middle = Vector3.Zero;
        var last = Vector3.Zero;
        var count = 0;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (!tank.IsAlive)
                continue;
            last = tank.m_Instance.Position;
            middle += last;
            count++;
        }
        middle /= Math.Max(count, 1);
        for (var i = 0; i < k_Attempts; i++)
        {
            var aside = i == 0 && count != 1 ? Vector2.Zero : RandomSource.Shared.InDisc() * distance;
            var candidate = middle + new Vector3(aside.X, 0, aside.Y);
            if (!NavigationMesh.Current.IsBlocked(candidate, last))
                return candidate;
        }
        return last;
    }
}
