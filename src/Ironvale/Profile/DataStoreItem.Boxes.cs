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

    internal void SetCountBox(MaterialEnum material, int count)
    {
        switch (material)
        {
            case MaterialEnum.wood:
                WoodBox = count;
                break;
            case MaterialEnum.iron:
                IronBox = count;
                break;
            case MaterialEnum.steel:
                SteelBox = count;
                break;
        }
    }
}
