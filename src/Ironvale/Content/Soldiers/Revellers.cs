/*
 * Defines the templates of a festive group, each made once from a name and a SoldierLook when the
 * class is initialised. The functions in a look change the builder they are given, and nothing
 * uses a returned one, so a function may chain its calls or use separate statements. Those with
 * something in the left hand also choose moves for carrying it.
 */
using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>A colourful crowd that celebrates.</summary>
public static class Revellers
{
    private const int Pink = 0xE84A8A;
    private const int Yellow = 0xF4C430;

    /// <summary>
    /// Eyes(0) leaves out the brows; without the argument they would appear with the default lid of
    /// 0.3.
    /// </summary>
    public static readonly Template FlagWaver = SoldierModel.Template("FlagWaver", new SoldierLook
    {
        Moves = SoldierMoves.FlagBearer,
        Coat = Yellow,
        Trousers = 0x2F8FD0,
        HasShortSleeves = true,
        Head = static b => b.Eyes(0).Grin().PartyHat(Pink),
        LeftHand = static b => b.Flag(Pink, 0xFFFFFF),
    });

    /// <summary>A guest in a skeleton costume with a sombrero.</summary>
    public static readonly Template Skeleton = SoldierModel.Template("Skeleton", new SoldierLook
    {
        Moves = SoldierMoves.Reveller,
        Skin = 0xF2EEDF,
        Coat = 0x26222E,
        Trousers = 0x26222E,
        Gloves = Pink,
        Head = static b =>
        {
            // Dark patches in the costume's colour replace Eyes. They are 0.11 wide, twice as wide
            // as normal eyes, and look like sockets in the bone-coloured skin, which matches the
            // default colour of Bones.
            b.BothSides(static side => side.Plain(0x26222E).Box(new(0.09f, 0.2f, 0.2f), new(0.11f, 0.11f, 0.02f), 0.03f));
            b.Plain(0x26222E).Box(new(0, 0.11f, 0.2f), new(0.04f, 0.05f, 0.02f), 0.01f)
                .Box(new(0, 0.05f, 0.185f), new(0.22f, 0.02f, 0.03f), 0.004f);
            b.Sombrero(0xE8762C, Pink);
        },
        Chest = static b => b.Bones(),
    });

    public static readonly Template King = SoldierModel.Template("King", new SoldierLook
    {
        Moves = SoldierMoves.Reveller,
        Skin = Tones.Brown,
        Coat = 0xE84A5A,
        Sleeves = 0xF4EFE2,
        Trousers = 0x7A4AA8,
        Head = static b => b.Eyes(0).Grin().Crown(Yellow),
        Chest = static b => b.Shawl(0xF6F1E2, 0x2C2A2E),
    });

    /// <summary>
    /// The nose is 0.09 wide instead of the usual 0.06, and Nose scales its height to 0.099 and its
    /// bevel to 0.0225 from that.
    /// </summary>
    public static readonly Template Jester = SoldierModel.Template("Jester", new SoldierLook
    {
        Moves = SoldierMoves.Carrier,
        Skin = Tones.Pale,
        Coat = 0x2FB08A,
        Sleeves = Yellow,
        Trousers = Pink,
        Head = static b => b.Eyes(0.1f).Nose(0xE0392E, 0.09f).Grin().JestersCap(Pink, 0x2FB08A),
        LeftHand = static b => b.Rattle(Pink),
    });

    /// <summary>
    /// The last argument of WoolCap is the bobble; without it the cap would have none.
    /// </summary>
    public static readonly Template Fan = SoldierModel.Template("Fan", new SoldierLook
    {
        Moves = SoldierMoves.FlagBearer,
        Skin = Tones.Dark,
        Coat = 0x2F8FD0,
        HasShortSleeves = true,
        Trousers = 0xF4EFE2,
        Head = static b => b.Eyes(0).Grin().WoolCap(0x2F8FD0, Yellow, Yellow),
        Chest = static b => b.Shawl(Yellow, 0x2F8FD0),
        LeftHand = static b => b.Flag(0x2F8FD0, Yellow),
    });
}
