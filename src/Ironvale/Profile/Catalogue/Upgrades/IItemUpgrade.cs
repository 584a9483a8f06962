using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// Something that players can own besides vehicles. The catalogue's own items are shared and never changed; what a player
/// owns is a copy of one.
/// </summary>
public interface IItemUpgrade
{
    /// <summary>Names it everywhere: in profiles, prices, statistics and links.</summary>
    string itemName { get; set; }

    /// <summary>What must be owned first; null without such items, and for owned ones that were loaded.</summary>
    List<IItemUpgrade>? preReq { get; set; }

    /// <summary>Their names, all of the same family.</summary>
    List<string>? preReqStr { get; }

    /// <summary>The rank from which it is sold, from 1 to 6; also its place among the garage's columns.</summary>
    int minLevel { get; set; }

    itemFamily family { get; set; }

    Texture? img { get; set; }

    /// <summary>Whether it has a description, under <see cref="descTag"/>.</summary>
    bool showDesc { get; }

    string descTag { get; }

    /// <summary>Whether the garage shows what the item itself can do.</summary>
    bool showMyDatasheet { get; }

    /// <summary>Whether the garage shows the vehicle as it would be with the item.</summary>
    bool showTankDatasheet { get; }

    /// <summary>Whether it can be equipped. One that can't improves the first one that can among those it needs.</summary>
    bool isSelect { get; }

    /// <summary>The present price in coins, before what the garage adds.</summary>
    int cost { get; }

    /// <summary>Whether it takes the place of an active item of its family instead of joining it.</summary>
    bool exclusiveInFamily { get; }

    /// <summary>Whether it is offered now.</summary>
    bool Enabled { get; }

    /// <summary>A copy that shares nothing; the copy is enabled by default.</summary>
    IItemUpgrade? Clone();
}
