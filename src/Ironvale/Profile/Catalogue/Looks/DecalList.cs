namespace Ironvale.Profile.Catalogue;

/// <summary>The catalogue of decals, which are the stickers on vehicles. The badges of the ranks are not in it.</summary>
public sealed class DecalList(List<DecalFamily> families) : ListFamily<DecalFamily, DecalItem>(families);
