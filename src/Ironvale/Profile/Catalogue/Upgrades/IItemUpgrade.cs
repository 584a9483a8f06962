using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// Something besides vehicles that players can own. The items of the catalogue are shared and must not be changed; a player owns
/// copies of them.
/// </summary>
public interface IItemUpgrade
{
    /// <summary>The item's id in profiles, prices, statistics and links.</summary>
    string itemName { get; set; }

    /// <summary>
    /// The items of which the player must own at least one before this one. Null if it needs none, and for owned items that were
    /// loaded from a profile.
    /// </summary>
    List<IItemUpgrade>? preReq { get; set; }

    /// <summary>The names of the items in <see cref="preReq"/>. They belong to the same family as this item.</summary>
    List<string>? preReqStr { get; }

    /// <summary>The rank from which the item is sold, from 1 to 6. It also decides the item's column in the garage.</summary>
    int minLevel { get; set; }

    itemFamily family { get; set; }

    Texture? img { get; set; }

    /// <summary>
    /// Whether the garage shows the item's description. Its translation key is "upgrade." and <see cref="descTag"/>, or the
    /// item's name if that is empty.
    /// </summary>
    bool showDesc { get; }

    string descTag { get; }

    /// <summary>Whether the garage shows the values of the item itself.</summary>
    bool showMyDatasheet { get; }

    /// <summary>Whether the garage shows the values that the vehicle would have with the item.</summary>
    bool showTankDatasheet { get; }

    /// <summary>
    /// Whether the item can be equipped. An item that can't be equipped improves a vehicle, or the first item that can be
    /// equipped among those that it needs.
    /// </summary>
    bool isSelect { get; }

    /// <summary>
    /// The price in coins without regard to the player's other items. The garage doubles it for mines, machine-gun stands, drones
    /// and radars with each item of the family that the player owns, up to a limit.
    /// </summary>
    int cost { get; }

    /// <summary>Whether equipping the item replaces an equipped item of its family instead of adding to it.</summary>
    bool exclusiveInFamily { get; }

    /// <summary>Whether the garage offers the item for sale now.</summary>
    bool Enabled { get; }

    /// <summary>
    /// Returns a copy with lists of its own. The copy is for sale unless the remote settings say otherwise. Null if this is no
    /// real item, but only marks a cell of the garage's grid that must stay empty.
    /// </summary>
    IItemUpgrade? Clone();
}
