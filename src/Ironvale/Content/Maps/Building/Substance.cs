using Ironvale.Content.Effects;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// The material of things that vehicles can knock over. It decides the splinters and the sound when such a thing is knocked over.
/// </summary>
public sealed record Substance(Template Splinters, AudioClip Sound)
{
    public static readonly Substance Wood = new(MakeSplinters("WoodSplinters", 0xA9825A), PropSounds.Wood);
    public static readonly Substance Plant = new(MakeSplinters("LeafSplinters", 0x6E9B57), PropSounds.Leaves);
    public static readonly Substance Snow = new(MakeSplinters("SnowSplinters", 0xF4F8FD), PropSounds.Snow);

    private static Template MakeSplinters(string name, int colour) => EffectParts.UprightTemplate(name, parts => parts.AddAt(
        new(0, 0, 0.3f), ParticleKinds.Debris with
        {
            Burst = 10,
            Speed = new(1.5f, 4),
            Size = new(0.08f, 0.25f),
            Lifetime = new(0.8f, 1.6f),
            ColourOverLife = new((0, Color.FromRgb(colour))),
        }));
}
