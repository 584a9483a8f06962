using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>An item that places something in a match, or improves what is placed.</summary>
public abstract class ItemUpgradeArtefact : ItemUpgradeBase
{
    /// <summary>None for an item that only improves others.</summary>
    public ArtefactType artefactType { get; set; }

    /// <summary>Whether the artefact appears by itself, rather than when the player fires it.</summary>
    public bool autoCreateFrefab { get; set; }

    /// <summary>The artefact as the owner of this item places it.</summary>
    public abstract ArtefactDefinition ApplyAddOn(ArtefactDefinition definition);
}
