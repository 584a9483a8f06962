using Ironvale.Combat.Items;

namespace Ironvale.Combat.Weapons;

/// <summary>How many of one kind a vehicle still carries, and how many when it is full.</summary>
public readonly record struct ArtefactCount(ArtefactType artefactType, Weapon weapon, byte Count, byte MaxNum);
