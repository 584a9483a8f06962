using Ironvale.Combat.Ai;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Navigation;
using Ironvale.Infantry;
using Ironvale.Infantry.Ai;

namespace Ironvale.Match;

/// <summary>Places a side's missing soldiers one after the other. Each one steps aside for the next.</summary>
public sealed class SpawnSoldier : TreeTask
{
    public Shared<int> MaxSoldier = 0;
    public Shared<int> NumCurrentSoldier = 0;
    public Shared<SoldierType> SoldierType = Infantry.SoldierType.Military;

    /// <summary>The places where soldiers appear: a random one of <see cref="SpawPositions"/>, or else SpawnPosition.</summary>
    public Shared<SceneObject>? SpawnPosition;
    public Shared<List<SceneObject>>? SpawPositions;

    public Shared<Template>? PrefabSoldier;

    /// <summary>The area in which the soldiers may move, seen from above; empty for anywhere.</summary>
    public Shared<Rect> MaxBounds = default(Rect);

    /// <summary>
    /// The weapons from which each soldier gets a random one; by default those that soldiers of its kind usually carry.
    /// </summary>
    public Shared<WeaponMask> SoldierWeapon = default(WeaponMask);

    private readonly NavigationPath m_nvm = new();
    private int m_soldierToSpawn;

    private bool HasPlaces => SpawPositions?.Value is { Count: > 0 } || (SpawnPosition?.Value).IsAlive();

    protected override void OnStart()
    {
        m_soldierToSpawn = MaxSoldier.Value - NumCurrentSoldier.Value;
        if (m_soldierToSpawn > 0 && HasPlaces && PrefabSoldier?.Value is { } template)
            Tree.StartRoutine(ShowSoldiers(template));
    }

    protected override TaskResult OnTick() =>
        m_soldierToSpawn < 0 || PrefabSoldier?.Value is null || !HasPlaces ? TaskResult.Failure
            : m_soldierToSpawn > 0 ? TaskResult.Running
            : TaskResult.Success;

    private IEnumerator<Wait?> ShowSoldiers(Template template)
    {
        var isFirst = true;
        while (m_soldierToSpawn > 0)
        {
            var place = SpawPositions?.Value is { Count: > 0 } places ? RandomSource.Shared.Pick(places) : SpawnPosition?.Value;
            if (place.Alive() is not { } here)
            {
                Log.Warning("SpawnSoldier.ShowSoldier trans = null");
                yield break;
            }
            Show(template, here, isFirst);
            isFirst = false;
            m_soldierToSpawn--;
            if (m_soldierToSpawn > 0)
                yield return Wait.Seconds(RandomSource.Shared.Between(0.5f, 1));
        }
    }

    private void Show(Template template, SceneObject place, bool shouts)
    {
        var soldier = NetworkSpawnSoldierAtPoint.Spawn(
            template, false, SoldierType.Value, SoldierWeapon.Value.maskValue, Weapon.randomForSoldier, 0,
            Soldier.SoldierState.Patrol, null, place.Position, place.Rotation, null, MaxBounds.Value);
        if (shouts)
            soldier.ExecuteAfterTime(0.4f, soldier.PlayAudioGoGo);
        var aside = place.Position;
        KVONavMeshUtil.GetRandomPosition(
            4, 1, place.Position, ref aside, place.Position, sampleDistance: 1, isValid: null, m_nvm);
        soldier.Go(aside, pUsingTree: false);
    }
}
