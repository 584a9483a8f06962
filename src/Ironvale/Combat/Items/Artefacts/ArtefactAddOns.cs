namespace Ironvale.Combat.Items;

/// <summary>The owner's upgrades of a piece of equipment, as shares of its own values; 0.2 adds a fifth.</summary>
internal readonly record struct ArtefactAddOns(
    float Armor, float Explosion, float LaunchForce, float FiresPerSecond, float Speed, float RangeView);
