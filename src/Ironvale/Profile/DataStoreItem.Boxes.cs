namespace Ironvale.Profile;

public sealed partial class DataStoreItem
{
    public int GetCountBox(MaterialEnum material) => material switch
    {
        MaterialEnum.wood => WoodBox,
        MaterialEnum.iron => IronBox,
        MaterialEnum.steel => SteelBox,
        _ => WoodBox + IronBox + SteelBox,
    };

    internal void SetCountBox(MaterialEnum material, int count) => (WoodBox, IronBox, SteelBox) = material switch
    {
        MaterialEnum.wood => (count, IronBox, SteelBox),
        MaterialEnum.iron => (WoodBox, count, SteelBox),
        MaterialEnum.steel => (WoodBox, IronBox, count),
        _ => (WoodBox, IronBox, SteelBox),
    };
}
