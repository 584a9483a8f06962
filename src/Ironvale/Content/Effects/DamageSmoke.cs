using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// What rises from a badly damaged vehicle until somebody repairs it. Its name is known to the vehicle's health.
/// </summary>
public static class DamageSmoke
{
    /// <summary>The black column over something that burns out.</summary>
    public static readonly ParticleSettings Column = ParticleKinds.Smoke with
    {
        PerSecond = 10, Size = new(0.7f, 1.2f), Lifetime = new(1.8f, 2.8f),
        ColourOverLife = new((0, Color.FromRgb(0x2C2826)), (0.5f, Color.FromRgb(0x4A4543)), (1, Color.FromRgb(0x97918D))),
    };

    public static readonly Template Smoke = new("FX_Smoke", static smoke =>
    {
        var cloud = Add(smoke, ParticleKinds.Smoke with { PerSecond = 9, Size = new(0.45f, 0.8f), Lifetime = new(1.4f, 2.2f) });
        smoke.Add<PerformaceRegister>(register => register.m_Smoke.Add(cloud));
        // These are always seen, or nobody would know how it stands.
        Add(new SceneObject("Flames", smoke), ParticleKinds.Fire with { PerSecond = 14, Size = new(0.4f, 0.7f) });
    });

    // It turns with the vehicle, so only the heat may drive it upwards.
    private static ParticleSystem Add(SceneObject to, ParticleSettings kind) => to.Add(new ParticleSystem
    {
        PlaysWhenEnabled = false,
        Settings = kind with
        {
            Speed = new(0.1f, 0.4f),
            Spread = 180,
            Radius = 0.15f,
            Acceleration = new(0.25f, 2.2f, 0.1f),
            Drag = 1,
        },
    });
}
