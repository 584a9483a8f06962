using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// The smoke and flames of a badly damaged vehicle, until it is repaired or destroyed. The vehicle's "Health" component finds the
/// template "FX_Smoke" by its name.
/// </summary>
public static class DamageSmoke
{
    /// <summary>The black column of smoke over a burning wreck.</summary>
    public static readonly ParticleSettings Column = ParticleKinds.Smoke with
    {
        PerSecond = 10, Size = new(0.7f, 1.2f), Lifetime = new(1.8f, 2.8f),
        ColourOverLife = new((0, Color.FromRgb(0x2C2826)), (0.5f, Color.FromRgb(0x4A4543)), (1, Color.FromRgb(0x97918D))),
    };

    public static readonly Template Smoke = new("FX_Smoke", static smoke =>
    {
        var cloud = Add(smoke, ParticleKinds.Smoke with { PerSecond = 9, Size = new(0.45f, 0.8f), Lifetime = new(1.4f, 2.2f) });
        smoke.Add<PerformaceRegister>(register => register.m_Smoke.Add(cloud));
        // Flames stay visible at every quality level, because they show players how badly the vehicle is damaged.
        Add(new SceneObject("Flames", smoke), ParticleKinds.Fire with { PerSecond = 14, Size = new(0.4f, 0.7f) });
    });

    // The particles start slowly in all directions. The acceleration always points up, so they rise even if the vehicle leans.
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
