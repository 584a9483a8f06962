namespace Ironvale.Content.Panels.Campaign;

/// <summary>The colours of those pieces of the campaign's island whose levels take place on the same map.</summary>
/// <param name="Ground">The colour of the ground, as 0xRRGGBB.</param>
/// <param name="Walls">The colours of the layers below the ground, from the top down.</param>
/// <param name="LockedGround">The colour of the ground while the level is locked.</param>
internal sealed record IslandLand(int Ground, int[] Walls, int LockedGround)
{
    public static readonly IslandLand Bay = new(0x8CBB58, [0xBF9562, 0xA57A4A, 0x8A6038], 0x55618A);
    public static readonly IslandLand Gulch = new(0xE0A564, [0xD68A56, 0xBC6C42, 0x9C4F30], 0x5A6086);
    public static readonly IslandLand Frostmere = new(0xE4EBF7, [0xC6D6EE, 0xA5B9DA, 0x86A0C8], 0x9DAFDC) { Muted = 0.55f };
    public static readonly IslandLand Emberworks = new(0x6E6C84, [0x6A6682, 0x5A5670, 0x454058], 0x50587E);

    /// <summary>How much grey is mixed into the colours of landmarks while the level is locked, from 0 to 1.</summary>
    public float Muted { get; init; } = 0.85f;
}
