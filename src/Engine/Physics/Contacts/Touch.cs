namespace Ironvale.Engine.Physics;

/// <summary>
/// An overlap of which at least one side is a trigger, as one side sees it. At the end of a touch the other collider
/// may be switched off or destroyed.
/// </summary>
public readonly record struct Touch(Collider Own, Collider Other);

/// <summary>
/// For components on a collider's own object, or on the object of the body it is attached to.
/// A touch begins also when a collider appears inside another one.
/// </summary>
public interface ITouchBegan
{
    void OnTouchBegan(Touch touch);
}

/// <summary>Called in every physics step between the first and the last one of a touch, for sleeping bodies too.</summary>
public interface ITouchGoesOn
{
    void OnTouchGoesOn(Touch touch);
}

/// <summary>Called when the two part, and when either is switched off, deactivated or destroyed.</summary>
public interface ITouchEnded
{
    void OnTouchEnded(Touch touch);
}
