using Ironvale.Combat.Damage;
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Moves a thing that was knocked over to a layer that doesn't stop vehicles, because bots don't steer around such things, and
/// players shouldn't get stuck on a fallen fence. A wide thing, such as a stall, may only have been pushed aside; then it falls
/// over now, because vehicles would drive through it while it stands.
/// </summary>
internal sealed class GivesWay : Component
{
    private static readonly Wait Falling = Wait.Seconds(0.6);

    protected override void OnCreated() => Object.Require<RegMaterialEfect>().onPlayerEfect += () => StartRoutine(LieDown());

    private IEnumerator<Wait?> LieDown()
    {
        var from = Position;
        yield return Falling;
        Object.Layer = Layers.Number("dead");
        if (!ImpactedEfect.IsUpright(Rotation))
            yield break;
        // It falls over its narrow side, as far as possible away from the vehicle.
        var size = Object.Require<BoxCollider>().Size;
        var side = size.X < size.Z ? Object.Right : Object.Forward;
        Object.Require<ImpactedEfect>().Topple(Vector3.Dot(Position - from, side) < 0 ? -side : side);
    }
}
