using Ironvale.Combat.Damage;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// What has been run over soon lies in nobody's way, since bots don't see it and nobody wants to be stopped by a fence.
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
