using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The catalogue of boosters, items that help the player for a limited time and are used up when they are started.
/// </summary>
public sealed class ConsumableList(List<ConsumableFamily> families) : ListFamily<ConsumableFamily, ConsumableItem>(families)
{
    /// <summary>Whether a booster lends this kind of equipment to its player.</summary>
    public bool Lends(ArtefactType kind) =>
        familyList.Any(family => family.m_itemList.Exists(booster => booster.artefactType == kind));
}
