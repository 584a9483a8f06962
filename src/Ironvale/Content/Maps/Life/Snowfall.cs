/*
 * Keeps a single particle emitter above the spot that the camera looks at, so that the flakes are
 * spent where the player sees them. Place creates the emitter, pointed downwards, and the
 * component then moves it along with the view.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Life;

/// <summary>Large, slow snowflakes around the place that the camera looks at.</summary>
public sealed class Snowfall : Component
{
    private const float Height = 8;

    /// <summary>
    /// At 75 flakes a second that live 9 seconds at most, about 675 exist at once, which stays
    /// within Capacity.
    /// </summary>
    private static readonly ParticleSettings Flakes = new()
    {
        Loops = true,
        PerSecond = 75,
        Capacity = 700,
        Lifetime = new(7, 9),
        Speed = new(0.9f, 1.5f),
        Spread = 22,
        Size = new(0.12f, 0.26f),
        Radius = 26,
        Acceleration = new(0.05f, 0, -0.03f),
        ColourOverLife = new(
            (0, Color.White.WithAlpha(0)), (0.1f, Color.White.WithAlpha(0.85f)), (0.85f, Color.White.WithAlpha(0.85f)),
            (1, Color.White.WithAlpha(0))),
    };

    public static void Place()
    {
        if (!Window.IsOpen)
            return;
        var sky = new SceneObject("Snowfall") { Rotation = Rotations.Look(-Vector3.UnitY) };
        sky.Add(new ParticleSystem { Settings = Flakes });
        sky.Add<Snowfall>();
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var ahead = camera.Object.Forward;
        // Follows the view down to Height. From y = 28 with ahead.Y = -0.8 the quotient is -25,
        // and 25 metres ahead lies y = 8. This relies on a camera that looks downwards.
        Position = camera.Position - ahead * ((camera.Position.Y - Height) / ahead.Y);
    }
}
