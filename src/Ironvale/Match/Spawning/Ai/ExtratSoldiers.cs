using Ironvale.Combat.Ai;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Infantry.Ai;

namespace Ironvale.Match;

/// <summary>
/// Lets soldiers get out of a transport one after the other. From a transport in the air they fall, and get up after a while.
/// </summary>
public sealed class ExtratSoldiers : TreeTask
{
    /// <summary>Seconds after which a soldier who falls from the transport gets up.</summary>
    private const float k_TimeLying = 10;

    // The free space that a soldier needs, in metres: its width, its height, and how far above the ground it begins.
    private const float k_Girth = 0.8f;
    private const float k_Room = 1;
    private const float k_Knee = 0.7f;

    public Shared<Template>? PrefabSoldier;
    public Shared<int> NumberSoldiersToSpawn = 0;
    public Shared<SoldierType> SoldierType = Infantry.SoldierType.Military;

    /// <summary>Whether the transport's navigation agent is disabled while soldiers get out.</summary>
    public Shared<bool> DisableNavAgent = false;

    /// <summary>Whether the navigation agent is enabled again when all soldiers are out, if it was enabled before.</summary>
    public Shared<bool> RestoreWhenDisableNavAgent = false;

    /// <summary>The area in which the soldiers may move, seen from above; empty for anywhere.</summary>
    public Shared<Rect> MaxBounds = default(Rect);

    /// <summary>
    /// The weapons from which each soldier gets a random one; by default those that soldiers of its kind usually carry.
    /// </summary>
    public Shared<WeaponMask> SoldierWeapon = default(WeaponMask);

    private readonly NavigationPath m_nvm = new();
    private IExtractPoint? m_ExtractPoint;
    private NavigationAgent? m_NavMeshAgent;
    private bool m_NavMeshAgentEnabled;
    private int m_soldierToSpawn;

    protected override void OnWake()
    {
        m_ExtractPoint = Object.Get<IExtractPoint>();
        m_NavMeshAgent = Object.Get<NavigationAgent>();
    }

    protected override void OnStart()
    {
        m_soldierToSpawn = PrefabSoldier?.Value is null ? 0 : NumberSoldiersToSpawn.Value;
        if (m_soldierToSpawn <= 0)
            return;
        if (DisableNavAgent.Value && m_NavMeshAgent is { } agent)
        {
            m_NavMeshAgentEnabled = agent.Enabled;
            agent.Enabled = false;
        }
        Tree.StartRoutine(LetOut(PrefabSoldier!.Value));
    }

    protected override TaskResult OnTick()
    {
        if (m_soldierToSpawn > 0)
            return TaskResult.Running;
        if (DisableNavAgent.Value && RestoreWhenDisableNavAgent.Value)
            m_NavMeshAgent?.Enabled = m_NavMeshAgentEnabled;
        return TaskResult.Success;
    }

    private IEnumerator<Wait?> LetOut(Template template)
    {
        var places = m_ExtractPoint?.GetExtratPoints() ?? [];
        var isFirst = true;
        while (m_soldierToSpawn > 0)
        {
            var exit = places.Count > 0 ? RandomSource.Shared.Pick(places) : Object;
            var place = FindFreePlace(exit.Position);
            var soldier = NetworkSpawnSoldierAtPoint.Spawn(
                template, false, SoldierType.Value, SoldierWeapon.Value.maskValue, Weapon.randomForSoldier, 0,
                Soldier.SoldierState.Patrol, null, place, exit.Rotation, null, MaxBounds.Value);
            if (isFirst)
                soldier.ExecuteAfterTime(0.4f, soldier.PlayAudioGoGo);
            isFirst = false;
            if (soldier.m_NavMeshAgent.IsOnMesh)
            {
                var aside = place;
                KVONavMeshUtil.GetRandomPosition(10, 4, place, ref aside, m_nvm);
                soldier.Go(aside, pUsingTree: false);
            }
            else
            {
                soldier.ragdollManager.RagdollCharacter(pResetRagdoll: true, k_TimeLying);
            }
            if (--m_soldierToSpawn > 0)
                yield return Wait.Seconds(RandomSource.Shared.Between(0.5f, 1));
        }
    }

    /// <summary>
    /// Returns a place where a soldier can get out: at the exit or, if a rock or a house stands there, elsewhere around the
    /// transport. On a slope the place is raised to the ground. If everything is blocked, returns the exit.
    /// </summary>
    private Vector3 FindFreePlace(Vector3 exit)
    {
        for (var turn = 0; turn <= 180; turn += 30)
        {
            foreach (var side in (int[])[1, -1])
            {
                var place = Object.Position + Vector3.Transform(exit - Object.Position, Rotations.FromEuler(0, turn * side, 0));
                var knee = place + Vector3.UnitY * k_Knee;
                var middle = knee + Vector3.UnitY * (k_Room / 2);
                if (Probe.IsBlocked(Object.Position with { Y = middle.Y }, middle, GameLayers.Scenery)
                    || !Probe.IsFree(middle, new Vector3(k_Girth, k_Room, k_Girth), Quaternion.Identity, GameLayers.Scenery))
                    continue;
                return Probe.Ray(knee, -Vector3.UnitY, k_Knee, GameLayers.Scenery, out var ground, triggers: false)
                    ? ground.Point
                    : place;
            }
        }
        return exit;
    }
}
