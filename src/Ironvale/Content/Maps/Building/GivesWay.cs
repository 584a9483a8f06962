using Ironvale.Combat.Damage;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Moves a thing that was knocked over to a layer that doesn't stop vehicles, because bots don't steer around such things, and
/// players shouldn't get stuck on a fallen fence.
/// </summary>
internal sealed class GivesWay : Component
{
    private static readonly Wait Falling = Wait.Seconds(0.6);

    protected override void OnCreated() => Object.Require<RegMaterialEfect>().onPlayerEfect += () => StartRoutine(LieDown());

    private IEnumerator<Wait?> LieDown()
    {
        yield return Falling;
        Object.Layer = Layers.Number("dead");
    }
}
