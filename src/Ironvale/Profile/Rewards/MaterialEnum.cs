namespace Ironvale.Profile;

/// <summary>What a reward box is made of: the harder, the better its content.</summary>
public enum MaterialEnum
{
    wood = 0,
    iron = 1,
    steel = 2,
    all = 255,
}
