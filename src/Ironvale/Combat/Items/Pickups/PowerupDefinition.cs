namespace Ironvale.Combat.Items;

/// <summary>An item that a crate may contain.</summary>
/// <param name="name">A name for designers; the game doesn't read it.</param>
/// <param name="powerupPrefab">The item's template.</param>
/// <param name="dropWeighting">How often the item is chosen, relative to the others.</param>
public sealed record PowerupDefinition(string name, Template powerupPrefab, int dropWeighting);
