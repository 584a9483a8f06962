/*
 * Builds static templates for the green army's soldiers by passing a SoldierLook to
 * SoldierModel.Template. A look sets plain colours as properties, while its Head and Chest are
 * functions that add parts to a builder, call by call. The shared colours are compile-time
 * constants, so the static lambdas can use them without capturing anything. The templates are
 * created once, when the class is initialised.
 */
using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>The green army. Its regular soldiers have green helmets, its paratroopers red berets.</summary>
public static class GreenMilitary
{
    private const int Green = 0x4E8C42;
    private const int DarkGreen = 0x35582C;
    private const int White = 0xF4F1E6;
    /// <summary>
    /// Colours are written as 0xRRGGBB: here red is 0xA8, green 0x28 and blue 0x48. The Paratroop's
    /// shawl uses this colour too, so it changes together with the berets.
    /// </summary>
    private const int Beret = 0xA82848;
    /// <summary>
    /// The coat of Radioman, Paratroop and Captain. Their trousers and the Scout's repeat 0x41603A
    /// as a literal, so a new shade has to be set in all four looks.
    /// </summary>
    private const int Paratrooper = 0x567E4A;

    public static readonly Template Radioman = SoldierModel.Template("Radioman", new SoldierLook
    {
        Skin = Tones.Brown,
        Coat = Paratrooper,
        Trousers = 0x41603A,
        Head = static b => b.Eyes(0.3f).Beret(Beret),
        Chest = static b => b.Radio(0x2F4029),
    });

    public static readonly Template Paratroop = SoldierModel.Template("Paratroop", new SoldierLook
    {
        Skin = Tones.Fair,
        Coat = Paratrooper,
        Trousers = 0x41603A,
        Head = static b => b.Hair(0x3A2A1E).Eyes(0.7f).Nose(Tones.Fair).Beret(Beret),
        Chest = static b => b.Vest(0x2F4029, 0x56754A).Shawl(Beret, White),
    });

    /// <summary>
    /// Sets no Skin, so the default of SoldierLook applies.
    /// </summary>
    public static readonly Template Guard = SoldierModel.Template("Guard", new SoldierLook
    {
        Coat = Green,
        Trousers = DarkGreen,
        Head = static b => b.Eyes(0.5f).Helmet(Green, White),
        Chest = static b => b.Vest(DarkGreen, Green),
    });

    public static readonly Template Corporal = SoldierModel.Template("Corporal", new SoldierLook
    {
        Skin = Tones.Dark,
        Coat = Green,
        Trousers = DarkGreen,
        Head = static b => b.Eyes(0.6f).Moustache(0x1E1714).Helmet(Green, White),
        Chest = static b => b.Backpack(DarkGreen, White).Pouches(DarkGreen),
    });

    public static readonly Template Scout = SoldierModel.Template("Scout", new SoldierLook
    {
        Skin = Tones.Tan,
        Coat = 0x4F7048,
        HasShortSleeves = true,
        Trousers = 0x41603A,
        Head = static b => b.Eyes(0.2f).Beard(0x5A3A24).Beret(Beret),
        Chest = static b => b.Bandolier(0x5B4330),
    });

    /// <summary>An officer with sunglasses.</summary>
    public static readonly Template Captain = SoldierModel.Template("Captain", new SoldierLook
    {
        Skin = Tones.Pale,
        Coat = Paratrooper,
        Trousers = 0x41603A,
        Gloves = 0x2A2420,
        Head = static b => b.Hair(0xE0B860)
            .Plain(0x17181C)
            .Box(new(0, 0.2f, 0.2f), new(0.34f, 0.08f, 0.04f), 0.02f)
            .Moustache(0xD0A040, 0.24f)
            .Beret(Beret),
        Chest = static b => b.Radio(0x2F4029).Badge(),
    });
}
