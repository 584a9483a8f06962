namespace Ironvale.Combat.Items;

/// <summary>A piece of equipment that a player has in a match.</summary>
public sealed record ArtefactOnwer(ArtefactType artefactType, SceneObject instance);
