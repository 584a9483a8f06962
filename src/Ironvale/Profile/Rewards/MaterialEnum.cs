namespace Ironvale.Profile;

/// <summary>The material of a reward box. Harder materials have better contents.</summary>
public enum MaterialEnum
{
    wood = 0,
    iron = 1,
    steel = 2,
    all = 255,
}
