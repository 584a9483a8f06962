namespace Ironvale.Profile.Catalogue;

/// <summary>
/// Items that belong together, such as all mines and what improves them. The view of the garage where players buy items shows one
/// family at a time.
/// </summary>
public interface IFamilyUpgrade
{
    /// <summary>The name of the family. "upgrade." and this name are the translation key of its title.</summary>
    string name { get; }

    itemFamily FamilyType { get; }

    /// <summary>Whether the garage shows the family as a tree of items and what they need, instead of a grid.</summary>
    bool tree { get; }

    /// <summary>The family's items, in a new array.</summary>
    IItemUpgrade[] itemList { get; }
}
