using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The base of three kinds of items: upgrades, equipment, and boosters. Only boosters work for a limited time. Equipment places
/// an artefact, such as a mine, in a match.
/// </summary>
public abstract class ItemUpgradeArtefact : ItemUpgradeBase
{
    /// <summary>The kind of artefact that the item places; none for upgrades and most boosters.</summary>
    public ArtefactType artefactType { get; set; }

    /// <summary>Whether the artefact appears by itself in the match, without the player firing it.</summary>
    public bool autoCreateFrefab { get; set; }

    /// <summary>Returns the given definition with the improvements that this item brings, such as more armour.</summary>
    public abstract ArtefactDefinition ApplyAddOn(ArtefactDefinition definition);
}
