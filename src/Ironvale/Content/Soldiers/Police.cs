/*
 * Defines soldier models as templates, each made once from a name and a SoldierLook when the class
 * is initialised. A look holds colours, and functions that add pieces from Faces, Hats and Gear to
 * the builder they get. For a template in SoldierModels.All, the name must equal the Id of the
 * entry at the same position in the soldiers' file, or SoldierEntry refuses to load.
 */
using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>Police officers and a pilot.</summary>
public static class Police
{
    private const int Black = 0x2E2D30;
    private const int Bright = 0xD7F03A;

    public static readonly Template Constable = SoldierModel.Template("Constable", new SoldierLook
    {
        Coat = 0xDCD5C2,
        Trousers = Black,
        Head = static b => b.Eyes(0.4f).Moustache(0x6B4526).PeakedCap(Black, 0x1A191B),
        Chest = static b => b.Tie(Black, 0xDCD5C2).Badge(),
    });

    /// <summary>
    /// The shield in the left hand goes with the moves of a shield bearer, so change them together.
    /// </summary>
    public static readonly Template RiotCop = SoldierModel.Template("RiotCop", new SoldierLook
    {
        Moves = SoldierMoves.ShieldBearer,
        Skin = Tones.Tan,
        Coat = 0x353430,
        Trousers = 0x353430,
        Gloves = 0x1E1D1B,
        Head = static b => b.Eyes(0.9f).RiotHelmet(0xEFF3F7),
        Chest = static b => b.Vest(0x504E47, 0x353430),
        LeftHand = static b => b.Shield(),
    });

    public static readonly Template AirportCop = SoldierModel.Template("AirportCop", new SoldierLook
    {
        Skin = Tones.Dark,
        Coat = Black,
        Trousers = Black,
        Head = static b => b.Eyes(0.4f).PeakedCap(Bright, 0xF2F5F0),
        Chest = static b => b.BrightVest(Bright),
    });

    /// <summary>
    /// There are no eyes, since the visor covers y 0.145 to 0.315, where they would be. The box at
    /// negative z is a pack on the back.
    /// </summary>
    public static readonly Template Pilot = SoldierModel.Template("Pilot", new SoldierLook
    {
        Skin = Tones.Fair,
        Coat = 0xF0802A,
        Trousers = 0xF0802A,
        Gloves = 0xF6F3EA,
        Head = static b => b.Scarf(0x45423C).FlyingHelmet(0xF6F3EA, 0x34322E),
        Chest = static b => b.Straps(0x3F5E3A).Plain(0x3F5E3A).Box(new(0, 0.3f, -0.2f), new(0.36f, 0.4f, 0.12f), 0.04f),
    });
}
