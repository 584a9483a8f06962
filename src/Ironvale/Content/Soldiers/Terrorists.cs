/*
 * Defines four templates, each from a look that holds colours and functions that add shapes.
 * SoldierModel runs Head on a builder that already has the bare head in the skin's colour, and
 * Chest on a separate one, whose shapes it enlarges and adds to the trunk. What a look leaves out
 * gets a default, such as bare hands or the moves of a common soldier.
 */
using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>A band of robbers, each with something red on the head.</summary>
public static class Terrorists
{
    /// <summary>
    /// The Looter's hood and coat have their own red, so a change here doesn't reach them.
    /// </summary>
    private const int Red = 0xE8402A;
    /// <summary>
    /// A colour of cloth, unlike Tones.Dark, which is one of skin.
    /// </summary>
    private const int Dark = 0x3A3B42;
    private const int Khaki = 0x8A7350;

    public static readonly Template Raider = SoldierModel.Template("Raider", new SoldierLook
    {
        Skin = Tones.Tan,
        Coat = Dark,
        Trousers = Khaki,
        Head = static b => b.Eyes(0.8f).Scarf(0x24252B).Bandana(Red),
        Chest = static b => b.Bandolier(0x6B4A30),
    });

    /// <summary>A robber with a bag of money.</summary>
    public static readonly Template Looter = SoldierModel.Template("Looter", new SoldierLook
    {
        Moves = SoldierMoves.Carrier,
        Skin = Tones.Pale,
        Coat = 0xC23A2E,
        Trousers = 0x3B3F4C,
        Gloves = 0x2A2A2E,
        Head = static b => b.Hood(0xC23A2E)
            .BothSides(static side => side.Plain(0xFFF3D0).Box(new(0.08f, 0.2f, 0.2f), new(0.07f, 0.05f, 0.02f), 0.01f)),
        Chest = static b => b.Straps(0x4A2226),
        LeftHand = static b => b.Bag(0xD9B04A, 0x2C2A2A),
    });

    /// <summary>
    /// The nose repeats the tone of Skin, because the function can't see the look. Change both
    /// together.
    /// </summary>
    public static readonly Template Gunslinger = SoldierModel.Template("Gunslinger", new SoldierLook
    {
        Skin = Tones.Brown,
        Coat = 0x4A4036,
        Trousers = 0x55584A,
        Head = static b => b.Eyes(0.5f).Nose(Tones.Brown).Beard(0x241C18).WoolCap(Red, 0x8F241D),
        Chest = static b => b.Vest(0x2F3035, 0x4A4B52),
    });

    /// <summary>A robber with a red helmet, goggles and dynamite.</summary>
    public static readonly Template Bomber = SoldierModel.Template("Bomber", new SoldierLook
    {
        Skin = Tones.Fair,
        Coat = Dark,
        Sleeves = 0x7A2B28,
        Trousers = 0x4B3D34,
        Head = static b => b.Goggles(0xFFB84A).Moustache(0xC65A22, 0.26f).Helmet(Red, 0x2A2A2E),
        Chest = static b => b.Straps(0x8A6B45)
            .BothSides(static side =>
                side.Plain(Red).Cylinder(new(0.1f, 0.06f, 0.19f), new(0.1f, 0.3f, 0.19f), 0.045f, sides: 6)),
    });
}
