/*
 * Defines the looks of the sand and brown army as static templates, made by SoldierModel.Template.
 * Each look combines colour properties with two builder functions, one for the head and one for
 * the chest. The constants hold the colours that several looks share, and a look departs from them
 * by giving its own literal.
 */
using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>The army in sand and brown. Most of its soldiers have backpacks.</summary>
public static class Military
{
    /// <summary>
    /// The helmet colour of all five soldiers.
    /// </summary>
    private const int Sand = 0xF0DFB4;
    /// <summary>
    /// In "Coat = Coat" the left side is the property of SoldierLook and the right side this
    /// constant; Trousers works alike. The Sergeant's vest repeats the value as the literal
    /// 0x8A6A45 and doesn't follow a change here.
    /// </summary>
    private const int Coat = 0x8A6A45;
    private const int Trousers = 0xA98856;
    private const int Pack = 0x6E5236;

    /// <summary>
    /// The nose takes its own colour, so changing Skin alone leaves it as it is. The boots'
    /// 0x4A3626 is repeated in every look of this class.
    /// </summary>
    public static readonly Template Private = SoldierModel.Template("Private", new SoldierLook
    {
        Coat = Coat,
        Trousers = Trousers,
        Boots = 0x4A3626,
        Head = static b => b.Eyes(0.25f).Nose(Tones.Fair).Helmet(Sand),
        Chest = static b => b.Backpack(Pack, 0xC2AA74).Pouches(Pack),
    });

    /// <summary>An old soldier with a white moustache.</summary>
    public static readonly Template Sergeant = SoldierModel.Template("Sergeant", new SoldierLook
    {
        Skin = Tones.Tan,
        Coat = Coat,
        Trousers = Trousers,
        Boots = 0x4A3626,
        Head = static b => b.Eyes(0.9f, 0xB8B0A0).Moustache(0xD8D2C4, 0.3f).Helmet(Sand, 0xB0452F),
        Chest = static b => b.Vest(Pack, 0x8A6A45).Backpack(Pack, 0xB0452F, 0.8f),
    });

    /// <summary>
    /// The goggles are added after the helmet. Coat and backpack have colours of their own, so only
    /// the trousers and the helmet follow the constants.
    /// </summary>
    public static readonly Template Engineer = SoldierModel.Template("Engineer", new SoldierLook
    {
        Skin = Tones.Dark,
        Coat = 0x9A7A50,
        Trousers = Trousers,
        Boots = 0x4A3626,
        Head = static b => b.Eyes(0.2f).Helmet(Sand).Goggles(0x7FC8E0, 0.34f),
        Chest = static b => b.Backpack(0x7A5A3A, 0x8FA0A8),
    });

    /// <summary>A young soldier whose helmet is too large.</summary>
    public static readonly Template Recruit = SoldierModel.Template("Recruit", new SoldierLook
    {
        Skin = Tones.Pale,
        Coat = 0xA4804F,
        Trousers = Trousers,
        HasShortSleeves = true,
        Boots = 0x4A3626,
        Head = static b => b.Hair(0xC8642E)
            .Eyes(0)
            .Nose(0xE8A080, 0.05f)
            .At(new(0, -0.04f, 0.02f), scale: 1.1f)
            .Helmet(Sand)
            .Home(),
        Chest = static b => b.Straps(Pack).Pouches(Pack),
    });

    /// <summary>A soldier with a very large backpack.</summary>
    public static readonly Template Porter = SoldierModel.Template("Porter", new SoldierLook
    {
        Skin = Tones.Brown,
        Coat = Coat,
        Trousers = 0x94754A,
        Boots = 0x4A3626,
        Head = static b => b.Eyes(0.4f).Beard(0x2C201A).Helmet(Sand),
        Chest = static b => b.Backpack(Pack, 0xD8C48C, 1.35f).Vest(0x7A5C3C, Pack),
    });
}
