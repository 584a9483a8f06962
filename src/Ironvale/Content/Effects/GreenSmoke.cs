/*
 * Builds one upright effect from a single kind of smoke, limited to a fixed time, and a fading
 * light.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>The thick green smoke that marks the target of an air strike.</summary>
public static class GreenSmoke
{
    /// <summary>
    /// The light reaches zero after 7 seconds, just as the emission stops. The last puffs live up
    /// to 3.8 seconds more, so the effect's duration becomes 10.8.
    /// </summary>
    public static readonly Template Template = EffectParts.UprightTemplate("GreenSmoke", static parts => parts
        .Add(
            ParticleKinds.Smoke with
            {
                Loops = false,
                Duration = 7,
                PerSecond = 11,
                Lifetime = new(2.8f, 3.8f),
                Speed = new(1.5f, 2.2f),
                Spread = 14,
                Radius = 0.3f,
                Size = new(1, 1.7f),
                Acceleration = new(0.4f, 0.1f, 0.15f),
                ColourOverLife = new(
                    (0, Color.FromRgb(0x18984A)), (0.45f, Color.FromRgb(0x43BE62)), (1, Color.FromRgb(0xA6EC9C))),
            })
        .Light(Color.FromRgb(0x5AE07A), 1.2f, 7, 7));
}
