namespace Ironvale.Combat.Items;

/// <summary>What an owner's upgrades add to an artefact, as shares of its own values: 0.2 is a fifth more.</summary>
internal readonly record struct ArtefactAddOns(
    float Armor, float Explosion, float LaunchForce, float FiresPerSecond, float Speed, float RangeView);
