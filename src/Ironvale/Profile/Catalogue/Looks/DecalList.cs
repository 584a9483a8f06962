namespace Ironvale.Profile.Catalogue;

/// <summary>All decals that can be bought. The badges of ranks are none of them.</summary>
public sealed class DecalList(List<DecalFamily> families) : ListFamily<DecalFamily, DecalItem>(families);
