using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Infantry;

/// <summary>
/// Soldiers on several devices, which are simulated in one test. The methods run on these devices, each of which has its own copy
/// of all static fields.
/// </summary>
internal static class Platoon
{
    /// <summary>A heavy block that its owner drives.</summary>
    private static readonly Template Ram = new("ram", static ram =>
    {
        ram.Layer = GameLayers.Players;
        ram.Add(new NetObject { OwnerHasAuthority = true });
        ram.Add(new Body { Mass = 2000, UsesGravity = false });
        ram.Add(new BoxCollider { Size = new Vector3(2, 2, 3), Centre = Vector3.UnitY * 1.2f });
        ram.Add(new KvoNetworkTransform { transformSyncMode = TransformSyncMode.SyncRigidbody3D });
    });

    public static SmallMatch Match { get; } = new(Place);

    public static Soldier Spawn(SoldierType kind, Weapon weapon, Vector3 at = default, bool thinks = false) =>
        NetworkSpawnSoldierAtPoint.Spawn(
            Infantryman.Template, false, kind, 0, weapon, 0, Soldier.SoldierState.Patrol,
            thinks ? null : InfantryTest.Idle, at, Quaternion.Identity, null, default);

    /// <summary>Must run on the server. Gives the client that came first a ram.</summary>
    public static void SpawnRam(Vector3 at) =>
        SmallMatch.Spawn(Ram, at, owner: 0);

    /// <summary>
    /// How often this device has counted that a soldier was run over. Each impact raises only one of the two events below.
    /// </summary>
    public static int Rams { get; private set; }

    public static void CountRams()
    {
        Rams = 0;
        foreach (var soldier in Soldier.s_Soldiers)
        {
            var impacts = soldier.Object.Require<ImpactDamage>();
            impacts.OnPreTakenDamage += static (_, _, _) => Rams++;
            impacts.OnTakenDamage += static (_, _, _) => Rams++;
        }
    }

    /// <summary>Heals all soldiers on the server, and makes them run to one side of the z axis, or to the other.</summary>
    public static void Run(bool toRight)
    {
        foreach (var soldier in Soldier.s_Soldiers)
        {
            soldier.health.RestoreHealth(100);
            soldier.m_NavMeshAgent.Speed = 4;
            soldier.m_NavMeshAgent.Destination = new Vector3(toRight ? 5 : -5, 0, soldier.Position.Z);
        }
    }

    public static void Drive(uint ram, float speed) =>
        NetObject.Find(ram)!.Object.Require<Body>().Velocity = Vector3.UnitZ * speed;

    public static Soldier Get(uint netId) => NetObject.Find(netId)!.Object.Require<Soldier>();

    /// <summary>Returns how many metres the left foot is in front of the soldier's middle on this device.</summary>
    public static float StepAhead(uint netId)
    {
        var soldier = Get(netId);
        var foot = soldier.Object.GetInTree<Animator>()!.Bone(BoneRole.LeftFoot)!;
        return Vector3.Dot(foot.Position - soldier.Position, soldier.Object.Forward);
    }

    /// <summary>Stops all behaviour trees, so that the devices can be compared.</summary>
    public static void Freeze()
    {
        for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
            TreeManager.Trees[i].Stop();
        foreach (var soldier in Soldier.s_Soldiers)
            soldier.m_NavMeshAgent.ClearPath();
    }

    /// <summary>Describes the soldiers, with their weapons and whether they lie on the ground.</summary>
    public static List<string> Describe() => [.. Soldier.s_Soldiers
        .Where(static soldier => soldier.Object.ActiveInTree)
        .OrderBy(static soldier => soldier.NetId)
        .Select(static soldier => $"{soldier.NetId} {soldier.soldierDefinition.id}, {soldier.Weapon}"
            + (soldier.health.IsDeath() ? ", dead" : "") + (soldier.inRagdoll ? ", fallen" : ""))];

    public static List<Vector3> Places(bool heads = false) => [.. Soldier.s_Soldiers
        .Where(static soldier => soldier.Object.ActiveInTree)
        .OrderBy(static soldier => soldier.NetId)
        .Select(soldier => heads ? soldier.Object.GetInTree<LookAt>()!.head!.Position : soldier.Position)];

    private static void Place()
    {
        Field.Place();
        new SceneObject("templates").Add(new RegisterPoolNetwork { m_Prefab = [.. GameTemplates.All, Ram] });
    }
}
