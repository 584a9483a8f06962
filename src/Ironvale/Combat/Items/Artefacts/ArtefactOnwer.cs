namespace Ironvale.Combat.Items;

/// <summary>An artefact that was made for an item that its owner has equipped.</summary>
public sealed record ArtefactOnwer(ArtefactType artefactType, SceneObject instance);
