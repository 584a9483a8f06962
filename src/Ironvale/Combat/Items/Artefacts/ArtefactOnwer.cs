namespace Ironvale.Combat.Items;

/// <summary>A piece of equipment that was created in a match because its owner has equipped the item.</summary>
public sealed record ArtefactOnwer(ArtefactType artefactType, SceneObject instance);
