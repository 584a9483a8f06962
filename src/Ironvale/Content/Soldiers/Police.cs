using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>Police officers and a pilot.</summary>
public static class Police
{
    private const int Navy = 0x27365C;
    private const int Bright = 0xD7F03A;

    public static readonly Template Constable = SoldierModel.Template("Constable", new SoldierLook
    {
        Coat = 0x7FB2E0,
        Trousers = Navy,
        Head = static b => b.Eyes(0.4f).Moustache(0x6B4526).PeakedCap(Navy, 0x1B2440),
        Chest = static b => b.Tie(Navy, 0x7FB2E0).Badge(),
    });

    public static readonly Template RiotCop = SoldierModel.Template("RiotCop", new SoldierLook
    {
        Moves = SoldierMoves.ShieldBearer,
        Skin = Tones.Tan,
        Coat = 0x2C3446,
        Trousers = 0x2C3446,
        Gloves = 0x1C1F28,
        Head = static b => b.Eyes(0.9f).RiotHelmet(0xEFF3F7),
        Chest = static b => b.Vest(0x3C465C, 0x2C3446),
        LeftHand = static b => b.Shield(),
    });

    public static readonly Template AirportCop = SoldierModel.Template("AirportCop", new SoldierLook
    {
        Skin = Tones.Dark,
        Coat = Navy,
        Trousers = Navy,
        Head = static b => b.Eyes(0.4f).PeakedCap(Bright, 0xF2F5F0),
        Chest = static b => b.BrightVest(Bright),
    });

    public static readonly Template Pilot = SoldierModel.Template("Pilot", new SoldierLook
    {
        Skin = Tones.Fair,
        Coat = 0xF0802A,
        Trousers = 0xF0802A,
        Gloves = 0xF6F3EA,
        Head = static b => b.Scarf(0x3B414C).FlyingHelmet(0xF6F3EA, 0x27364E),
        Chest = static b => b.Straps(0x3F5E3A).Plain(0x3F5E3A).Box(new(0, 0.3f, -0.2f), new(0.36f, 0.4f, 0.12f), 0.04f),
    });
}
