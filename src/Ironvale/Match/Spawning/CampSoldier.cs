
using Ironvale.Infantry;
namespace Ironvale.Match;

/// <summary>Makes the soldiers of all spawners among its children one group. When one is attacked, all are alerted.</summary>
public sealed class CampSoldier : Component
{
    protected override void OnFirstFrame()
    {
        foreach (var spawner in Object.GetAllInTree<INetworkSpawn>(includeInactive: true))
            spawner.onSpawn.Add(Join);
    }

    private void Join(SceneObject one) => one.Get<Soldier>()?.group = Object.Id;
}
