using Ironvale.Combat.Scenery;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>The two lamps of a railway signal, which flash in turn while the train is on its way.</summary>
internal static class CrossingLamps
{
    private const int SheetSize = 128;
    private const int PictureSize = 60;
    private const int Padding = 4;

    // Three pictures: both lamps dark, then each of them lit.
    private static readonly Material Pictures = new("crossing lamps")
    {
        Emission = 1,
        Texture = new("crossing lamps", SheetSize, SheetSize, static painter =>
        {
            painter.Fill(Color.FromRgb(0x1C1C26));
            for (var picture = 0; picture < 3; picture++)
            {
                var corner = new Vector2(picture % 2, picture / 2) * (PictureSize + Padding) + new Vector2(Padding);
                for (var lamp = 0; lamp < 2; lamp++)
                {
                    var centre = (corner + new Vector2(0.26f + 0.48f * lamp, 0.5f) * PictureSize) / SheetSize;
                    painter.Disc(centre, 0.1f, Color.FromRgb(picture == lamp + 1 ? 0xFF4A30 : 0x4A2028));
                }
            }
        }),
    };

    // The texture region that the board shows at first, in front and behind.
    private static readonly Rect Shown = new(0, 0.25f, 1, 0.5f);

    private static readonly Mesh Board = new MeshBuilder().Plain(0xFFFFFF)
        .Box(default, new Vector3(1.2f, 0.62f, 0.26f), 0.03f)
        .Sheet(new(0, 0, 0.135f), new Vector3(-0.54f, 0, 0), new Vector3(0, 0.27f, 0), Shown)
        .Sheet(new(0, 0, -0.135f), new Vector3(0.54f, 0, 0), new Vector3(0, 0.27f, 0), Shown)
        .Build("crossing lamps");

    public static void AddTo(SceneObject signal)
    {
        var lamps = new SceneObject("Lamps", signal) { LocalPosition = new Vector3(0, 1.55f, 0) };
        lamps.Add(new MeshRenderer { Mesh = Board, Material = Pictures, CastsShadow = false });
        lamps.Add(new AnimatedMaterial
        {
            mesh = Board,
            imageSize = SheetSize,
            frameSize = PictureSize,
            framePadding = Padding,
        });
    }

    /// <summary>Returns the number of the picture that all signals show now. Its fraction has no effect.</summary>
    public static float Picture(bool warns) => warns ? 1 + (float)(Clock.GameTime * 2 % 2) : 0;
}
