namespace Ironvale.Events;

/// <summary>
/// Raises <see cref="OnEventArdent"/> when an animation clip reaches its event. Nothing in the game uses it yet.
/// </summary>
public sealed class FireEvent : Component
{
    public Signal OnEventArdent { get; } = new();

    /// <summary>The method that a clip's event must name.</summary>
    public void onAnimationEvent() => OnEventArdent.Raise();
}
