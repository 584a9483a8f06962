namespace Ironvale.Profile.Catalogue;

/// <summary>
/// Items that belong together, such as all mines and what improves them. The garage shows one family at a time.
/// </summary>
public interface IFamilyUpgrade
{
    /// <summary>Names its title, "upgrade.NAME".</summary>
    string name { get; }

    itemFamily FamilyType { get; }

    /// <summary>Whether the garage draws it as a tree of what needs what, rather than as a grid.</summary>
    bool tree { get; }

    /// <summary>A new array.</summary>
    IItemUpgrade[] itemList { get; }
}
