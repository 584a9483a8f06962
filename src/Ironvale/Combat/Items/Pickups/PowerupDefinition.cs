namespace Ironvale.Combat.Items;

/// <summary>What may lie in a crate.</summary>
/// <param name="name">For its author.</param>
/// <param name="powerupPrefab">Its template.</param>
/// <param name="dropWeighting">How often it comes, compared with the others.</param>
public sealed record PowerupDefinition(string name, Template powerupPrefab, int dropWeighting);
