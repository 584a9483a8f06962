using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items;

/// <summary>
/// The red arrow on the ground beside the player's tank that points to the nearest enemy tank, if that is off the screen.
/// <see cref="EnemyFinder"/> turns it.
/// </summary>
public static class Compass
{
    private static readonly Texture Needle = new("compass needle", 64, 64, static painter => painter
        .Polygon(Color.FromRgb(0x571A12).WithAlpha(0.8f), new(0.5f, 0), new(0.14f, 0.98f), new(0.5f, 0.86f), new(0.86f, 0.98f))
        .Polygon(Color.FromRgb(0xFF5A41), new(0.5f, 0.14f), new(0.24f, 0.87f), new(0.5f, 0.77f), new(0.76f, 0.87f)));

    public static readonly Template Template = new("SeekEnemy", static artefact =>
    {
        artefact.Layer = GameLayers.Signs;
        artefact.Add(new GroundMark { Texture = Needle, Region = Rect.One, Size = new Vector2(1.6f), Enabled = false });
        artefact.Add<EnemyFinder>();
    });
}
