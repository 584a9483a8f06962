namespace Ironvale.Events;

/// <summary>Raises <see cref="OnEventArdent"/> when an animation clip reaches its event.</summary>
public sealed class FireEvent : Component
{
    public Signal OnEventArdent { get; } = new();

    /// <summary>Animation clips call this method by its name.</summary>
    public void onAnimationEvent() => OnEventArdent.Raise();
}
