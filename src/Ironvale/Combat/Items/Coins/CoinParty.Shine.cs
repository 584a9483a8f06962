/*
 * Computes the lighting of each coin on the processor and places a glow particle over the
 * brightest ones. OnFrame calls Shine after it has moved the coins, and only while a window is
 * open. Shine takes each coin's colour from Reflect and hands bright coins to Flash. The glow
 * particles must already exist, which the parking in the first frame ensures.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Items;

/// <summary>Makes turning coins reflect the light and flash.</summary>
public sealed partial class CoinParty
{
    /// <summary>
    /// The index of the next free glow. Between two calls of Shine it is the number of flashes
    /// shown last, which tells how many to park.
    /// </summary>
    private int m_glowID;

    public Color m_ambientColor { get; set; } = new(0.8f, 0.8f, 0.8f);

    /// <summary>The sharpness of the highlights. Higher values make them smaller.</summary>
    public float m_shinyness { get; set; } = 10;

    public float m_specularBrightness { get; set; } = 5;

    /// <summary>The brightness above which a coin flashes.</summary>
    public float m_glowThreshold { get; set; } = 1.5f;

    /// <summary>The greatest brightness of a flash before it is multiplied by <see cref="m_glowAmount"/>.</summary>
    public float m_glowCutoff { get; set; } = 1.5f;

    public float m_glowAmount { get; set; } = 0.5f;

    /// <summary>The lights that the coins reflect.</summary>
    public PointLight[] m_usedLights { get; set; } = [];

    private void Shine(Span<Particle> coins)
    {
        if (Camera.Main is not { } camera)
            return;
        var glows = m_glowSystem.Particles;
        // The limit keeps the range valid when the last call used up all glows.
        foreach (ref var glow in glows[..Math.Min(m_glowID + 1, glows.Length)])
            Park(ref glow);
        m_glowID = 0;
        for (var slot = 0; slot < coins.Length; slot++)
        {
            // A collected coin still shines while it flies to its tank.
            if (m_coins[slot] is { IsLive: false, Collector: null })
                continue;
            ref var coin = ref coins[slot];
            var light = Reflect(coin, -camera.Object.Forward);
            coin.Colour = new Color(light.X, light.Y, light.Z);
            // Blue alone counts half: (0, 0, 2) gives 1, but (2, 2, 0.5) gives 2.25, which is 0.75
            // above the default threshold. Coins that find no free glow are coloured but don't
            // flash.
            var brightness = MathF.Max(MathF.Max(light.X, light.Y), (light.X + light.Y + light.Z) / 2);
            if (brightness > m_glowThreshold && m_glowID < glows.Length)
                Flash(
                    ref glows[m_glowID++],
                    coin.Position,
                    Vector3.Normalize(light) * MathF.Min(m_glowCutoff, brightness - m_glowThreshold));
        }
    }

    private void Flash(ref Particle glow, Vector3 at, Vector3 light)
    {
        light *= m_glowAmount;
        glow.Position = at;
        glow.Colour = new Color(light.X, light.Y, light.Z);
    }

    /// <summary>Returns the light that a coin reflects towards the camera.</summary>
    private Vector3 Reflect(in Particle coin, Vector3 view)
    {
        var normal = Vector3.Transform(Vector3.UnitY, coin.Rotation);
        // Both faces of a coin shine, so the normal is turned to the camera's side.
        if (Vector3.Dot(normal, view) < 0)
            normal = -normal;
        var reflected = new Vector3(m_ambientColor.R, m_ambientColor.G, m_ambientColor.B);
        foreach (var lamp in m_usedLights)
        {
            if (!lamp.IsRunning)
                continue;
            var way = lamp.Position - coin.Position;
            var distance = way.Length();
            // A lamp exactly at the coin has no direction, and dividing by zero would spoil the
            // colour.
            var towards = distance > 0 ? way / distance : Vector3.UnitY;
            var diffuse = MathF.Max(0, Vector3.Dot(normal, towards));
            var specular = MathF.Pow(MathF.Max(0, Vector3.Dot(normal, Vector3.Normalize(towards + view))), m_shinyness);
            // Light fades linearly: it is half at half the range, and zero from the range onwards.
            var nearness = 1 - MathF.Min(distance / lamp.Range, 1);
            var colour = new Vector3(lamp.Colour.R, lamp.Colour.G, lamp.Colour.B) * lamp.Intensity;
            reflected += colour * ((diffuse + specular * m_specularBrightness) * nearness);
        }
        return reflected;
    }
}
