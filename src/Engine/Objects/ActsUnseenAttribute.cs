namespace Ironvale.Engine.Objects;

/// <summary>
/// Marks a component whose <see cref="Component.OnLateFrame"/> also matters on a match server, which nobody watches. It moves
/// something that others can touch, such as the weapon in a soldier's hand.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ActsUnseenAttribute : Attribute;
