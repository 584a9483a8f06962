namespace Ironvale.Combat.Items;

/// <summary>A piece of equipment that was created for an equipped item.</summary>
public sealed record ArtefactOnwer(ArtefactType artefactType, SceneObject instance);
