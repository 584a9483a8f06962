
using Ironvale.Infantry;
namespace Ironvale.Match;

/// <summary>
/// Makes one group of all soldiers that the spawners below this component's object create. When one soldier sees an enemy or is
/// knocked over, all are alerted.
/// </summary>
public sealed class CampSoldier : Component
{
    protected override void OnFirstFrame()
    {
        foreach (var spawner in Object.GetAllInTree<INetworkSpawn>(includeInactive: true))
            spawner.onSpawn.Add(Join);
    }

    private void Join(SceneObject one) => one.Get<Soldier>()?.group = Object.Id;
}
