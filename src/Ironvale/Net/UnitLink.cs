using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// A reference to a unit that ends when the unit leaves the match. Its object may come back from the pool as another unit, which
/// has nothing to do with what the first one did.
/// </summary>
public readonly struct UnitLink(SceneObject? unit)
{
    private readonly uint netId = IdOf(unit);

    /// <summary>The unit; null if there is none any more.</summary>
    public SceneObject? Unit => unit.Alive() is { } present && IdOf(present) == netId ? present : null;

    private static uint IdOf(SceneObject? one) => one.Alive()?.Get<NetObject>()?.NetId ?? NetObject.None;
}
