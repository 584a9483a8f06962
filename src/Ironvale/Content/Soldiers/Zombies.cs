/*
 * Defines four templates that share the zombie gait and the crooked face drawn by DeadEyes. Each
 * Head calls DeadEyes first and then adds a hat, hair or the like to the same builder, while Chest
 * adds the tears to the coat.
 */
using Ironvale.Content.Soldiers.Parts;

namespace Ironvale.Content.Soldiers;

/// <summary>Soldiers with green skin and torn clothes.</summary>
public static class Zombies
{
    /// <summary>
    /// Each zombie's tears use this colour, even where Skin has another shade, as for the Gentleman
    /// and the Sleepwalker.
    /// </summary>
    private const int Rot = 0x9CCB5A;
    private const int Rags = 0x7A5A8C;

    public static readonly Template Shambler = SoldierModel.Template("Shambler", new SoldierLook
    {
        Moves = SoldierMoves.Zombie,
        Skin = Rot,
        Coat = Rags,
        HasShortSleeves = true,
        Trousers = 0x4F4560,
        Head = static b => b.DeadEyes().Plain(0x6A8A3A).Box(new(0.07f, 0.4f, -0.02f), new(0.2f, 0.05f, 0.24f), 0.02f),
        Chest = static b => b.Tears(Rot, 0xC2453A),
    });

    public static readonly Template Cook = SoldierModel.Template("Cook", new SoldierLook
    {
        Moves = SoldierMoves.Zombie,
        Skin = Rot,
        Coat = 0xE4DECB,
        HasShortSleeves = true,
        Trousers = 0x5B5468,
        Head = static b => b.DeadEyes().Moustache(0x3E4A26, 0.26f).ChefsHat(),
        Chest = static b => b.Tears(Rot, 0xA83A30),
    });

    public static readonly Template Gentleman = SoldierModel.Template("Gentleman", new SoldierLook
    {
        Moves = SoldierMoves.Zombie,
        Skin = 0x8FC066,
        Coat = 0x4C3F5E,
        Trousers = 0x3A3446,
        Head = static b => b.DeadEyes().TopHat(0x3B3148, 0xB05AA8),
        Chest = static b => b.Tie(0xB8443A, 0xD8D2BE).Tears(Rot, 0x6A5A7E),
    });

    /// <summary>A zombie in pyjamas.</summary>
    public static readonly Template Sleepwalker = SoldierModel.Template("Sleepwalker", new SoldierLook
    {
        Moves = SoldierMoves.Zombie,
        Skin = 0xB0D46A,
        Coat = 0x8FA6D0,
        Trousers = 0x8FA6D0,
        Boots = 0xD67A9A,
        Head = static b => b.DeadEyes().Nightcap(0x8FA6D0, 0xF2EDE0),
        Chest = static b => b.Tears(Rot, 0xF2EDE0),
    });

    /// <summary>
    /// Adds the eyes, and also a mouth with one tooth. The builder keeps the tooth's colour
    /// afterwards, so a plain shape that follows has to set its own, as the Shambler's does.
    /// </summary>
    private static Engine.Graphics.MeshBuilder DeadEyes(this Engine.Graphics.MeshBuilder b)
    {
        // The eyes differ in size and height, which makes the face crooked.
        b.Plain(0xFFF6B8).Box(new(-0.09f, 0.21f, 0.2f), new(0.1f, 0.1f, 0.02f), 0.02f)
            .Box(new(0.09f, 0.2f, 0.2f), new(0.07f, 0.06f, 0.02f), 0.015f);
        // The pupils are as deep as the whites but 0.008 further forward (0.208 against 0.2), so
        // they aren't hidden inside them.
        b.Plain(0x33261E).Box(new(-0.08f, 0.2f, 0.208f), new(0.035f, 0.035f, 0.02f), 0.005f)
            .Box(new(0.095f, 0.2f, 0.208f), new(0.025f, 0.025f, 0.02f), 0.005f);
        // The mouth still has the dark colour of the pupils. The tooth is 0.007 in front of it.
        return b.Box(new(0.02f, 0.08f, 0.195f), new(0.17f, 0.05f, 0.02f), 0.01f)
            .Plain(0xF4EFD8).Box(new(-0.02f, 0.093f, 0.202f), new(0.035f, 0.03f, 0.02f), 0.004f);
    }
}
