namespace Ironvale.Engine.Physics;

/// <summary>
/// An overlap of two colliders, at least one of them a trigger, as <paramref name="Own"/> sees it. When a touch ends, the other
/// collider may have been disabled or destroyed.
/// </summary>
public readonly record struct Touch(Collider Own, Collider Other);

/// <summary>
/// Implemented by components that are notified when a touch begins, also when a collider is enabled inside another one.
/// They are on the collider's object, or on that of its body.
/// </summary>
public interface ITouchBegan
{
    void OnTouchBegan(Touch touch);
}

/// <summary>
/// Like <see cref="ITouchBegan"/>, but called in each later physics step in which the colliders still touch, also for sleeping
/// bodies.
/// </summary>
public interface ITouchGoesOn
{
    void OnTouchGoesOn(Touch touch);
}

/// <summary>
/// Like <see cref="ITouchBegan"/>, but called when the colliders separate, or when one of them is disabled, deactivated
/// or destroyed.
/// </summary>
public interface ITouchEnded
{
    void OnTouchEnded(Touch touch);
}
