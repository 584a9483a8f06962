namespace Ironvale.Profile.Catalogue;

/// <summary>What a decal shows, which also decides its place on a vehicle.</summary>
[Flags]
public enum DecalType
{
    None = 0,
    Grafit = 2,
    Flag = 4,
    ColorGrafit = 8,

    /// <summary>The badge of a rank.</summary>
    Patent = 16,

    /// <summary>Scratches and rust.</summary>
    Durability = 32,
}
