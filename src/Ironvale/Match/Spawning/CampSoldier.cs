
using Ironvale.Infantry;
namespace Ironvale.Match;

/// <summary>Makes one group of all soldiers that the spawners below it place: if one is attacked, all know.</summary>
public sealed class CampSoldier : Component
{
    protected override void OnFirstFrame()
    {
        foreach (var spawner in Object.GetAllInTree<INetworkSpawn>(includeInactive: true))
            spawner.onSpawn.Add(Join);
    }

    private void Join(SceneObject one) => one.Get<Soldier>()?.group = Object.Id;
}
