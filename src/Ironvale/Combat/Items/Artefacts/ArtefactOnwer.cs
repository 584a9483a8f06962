namespace Ironvale.Combat.Items;

/// <summary>A piece of equipment in a match, which was created because its owner has equipped an item of this type.</summary>
public sealed record ArtefactOnwer(ArtefactType artefactType, SceneObject instance);
