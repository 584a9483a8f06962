namespace Ironvale.Events;

/// <summary>Lets an animation raise an event that the template binds to something.</summary>
public sealed class FireEvent : Component
{
    public Signal OnEventArdent { get; } = new();

    /// <summary>Clips call this by its name.</summary>
    public void onAnimationEvent() => OnEventArdent.Raise();
}
