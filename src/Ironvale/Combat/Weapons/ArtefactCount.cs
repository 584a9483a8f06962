using Ironvale.Combat.Items;

namespace Ironvale.Combat.Weapons;

/// <summary>The stock of one kind of equipment on a vehicle: the present number and the full one.</summary>
public readonly record struct ArtefactCount(ArtefactType artefactType, Weapon weapon, byte Count, byte MaxNum);
