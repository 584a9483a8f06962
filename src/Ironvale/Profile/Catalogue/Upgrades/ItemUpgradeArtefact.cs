using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>An item that places an artefact, such as a mine, in a match, or that improves such an item.</summary>
public abstract class ItemUpgradeArtefact : ItemUpgradeBase
{
    /// <summary>The kind of artefact; none if the item only improves others.</summary>
    public ArtefactType artefactType { get; set; }

    /// <summary>Whether the artefact appears by itself in the match, without the player firing it.</summary>
    public bool autoCreateFrefab { get; set; }

    /// <summary>Returns the artefact's definition with the add-ons of this item.</summary>
    public abstract ArtefactDefinition ApplyAddOn(ArtefactDefinition definition);
}
