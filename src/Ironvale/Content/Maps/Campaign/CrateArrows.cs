/*
 * Each frame, first destroys the arrows of crates that have left the spawner's list or become
 * inactive, then marks newly landed ones, with the list of pairs as its memory between frames.
 */
using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Marks the crates that have come down by parachute, in a level whose player needs their coins.</summary>
internal sealed class CrateArrows : Component
{
    private readonly List<(SceneObject Crate, SceneObject Arrow)> marked = [];

    protected override void OnFrame()
    {
        if (CrateSpawner.Instance is not { } spawner)
            return;
        // Runs backwards, because RemoveAt moves only later entries, which have been checked
        // already.
        for (var i = marked.Count - 1; i >= 0; i--)
        {
            if (spawner.Whole.Contains(marked[i].Crate) && marked[i].Crate is { ActiveInTree: true })
                continue;
            marked[i].Arrow.Destroy();
            marked.RemoveAt(i);
        }
        foreach (var crate in spawner.Whole)
        {
            // A crate still kinematic gets no arrow yet, since the arrow receives only its
            // position at this moment.
            if (crate is { ActiveInTree: true } && crate.Get<Body>() is { IsKinematic: false }
                && !marked.Exists(one => one.Crate == crate))
                marked.Add((crate, MissionArrow.OfPlace.Place(crate.Position)));
        }
    }
}
