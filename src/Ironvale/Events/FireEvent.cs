namespace Ironvale.Events;

/// <summary>
/// Raises <see cref="OnEventArdent"/> when an animation clip reaches its event. A fixed name that nothing uses.
/// </summary>
public sealed class FireEvent : Component
{
    public Signal OnEventArdent { get; } = new();

    /// <summary>The method that a clip's event must name.</summary>
    public void onAnimationEvent() => OnEventArdent.Raise();
}
