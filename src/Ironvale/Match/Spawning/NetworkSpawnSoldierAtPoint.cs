using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>Places one soldier near this component's own position.</summary>
public sealed class NetworkSpawnSoldierAtPoint : NetworkSpawner, IAreaBound
{
    /// <summary>Metres within which free ground is searched for the soldier, and the radius that the soldier needs.</summary>
    private const float k_Search = 6;
    private const float k_Girth = 0.4f;

    public Template? m_PreFab { get; set; }

    public SoldierType m_SoldierType { get; set; }

    /// <summary>The soldier gets a random one of these weapons. If there are none, it gets <see cref="m_WeaponType"/>.</summary>
    public EnumWeaponSoldier m_MaskWeaponSoldier { get; set; }

    public Weapon m_WeaponType { get; set; } = Weapon.RPG;

    /// <summary>
    /// The number of the soldier's idle animation. It is the value of the animator's parameter "Animation_int".
    /// </summary>
    public int m_InitialAnimation { get; set; }

    public Soldier.SoldierState m_soldierState { get; set; }

    /// <summary>The soldier's behaviour tree; null for the soldier's usual one.</summary>
    public TreeAsset? m_ExternalBehaviorSource { get; set; }

    /// <summary>The object whose children are the points between which the soldier patrols.</summary>
    public SceneObject? m_PatrolPoints { get; set; }

    public Rect maxBound { get; set; }

    /// <summary>On the server: takes a soldier from the pool, sets it up and shows it to all clients.</summary>
    public static Soldier Spawn(
        Template pPreFab, bool pKeepDisabled, SoldierType pType, EnumWeaponSoldier pMask, Weapon pWeapon, int pInitialAnimation,
        Soldier.SoldierState pState, TreeAsset? pTree, Vector3 pPosition, Quaternion pRotation, SceneObject? pPatrolPoints,
        Rect pMaxBound)
    {
        var soldier = Pool.Require(GameConsts.PoolName).Take(pPreFab, pPosition, pRotation).Require<Soldier>();
        soldier.ActivateSoldier(!pKeepDisabled);
        soldier.SelectSoldier(pType, pTree);
        soldier.SelectWeapon(pMask, pWeapon);
        soldier.InicialAnimation = pInitialAnimation;
        soldier.soldierState = pState;
        soldier.patrolPoints = pPatrolPoints;
        soldier.maxBound = pMaxBound;
        NetServer.Spawn(soldier.Object);
        return soldier;
    }

    /// <summary>Places several patrolling soldiers and adds them to a list. A fixed name that nothing uses.</summary>
    public static void Spawn(
        Template pPreFab, bool pKeepDisabled, SoldierType pType, EnumWeaponSoldier pMask, Weapon pWeapon, int pCount,
        List<Soldier>? pResult, Vector3 pPosition, Quaternion pRotation, Rect pMaxBound)
    {
        for (var i = 0; i < pCount; i++)
        {
            var soldier = Spawn(
                pPreFab, pKeepDisabled, pType, pMask, pWeapon, 0, Soldier.SoldierState.Patrol, null, pPosition, pRotation, null,
                pMaxBound);
            pResult?.Add(soldier);
        }
    }

    public override void Spawn()
    {
        // The position in the scene is approximate, and may turn out to be inside a bush.
        if (!NavigationMesh.Current.FindNearest(Position, k_Search, out var place, k_Girth))
            place = Position;
        var template = m_PreFab ?? throw new InvalidOperationException(
            $"{this} has no soldier to place: set {nameof(m_PreFab)}.");
        var soldier = Spawn(
            template, false, m_SoldierType, m_MaskWeaponSoldier, m_WeaponType, m_InitialAnimation, m_soldierState,
            m_ExternalBehaviorSource, place, Rotation, m_PatrolPoints, maxBound);
        Remember(soldier.Object);
        onSpawn.Raise(soldier.Object);
    }
}
