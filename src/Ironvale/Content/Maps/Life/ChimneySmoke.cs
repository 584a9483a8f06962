using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Life;

/// <summary>Small pale clouds of smoke from a chimney.</summary>
public static class ChimneySmoke
{
    private static readonly ParticleSettings Settings = ParticleKinds.Smoke with
    {
        PerSecond = 3, Size = new(0.35f, 0.6f), Speed = new(0.8f, 1.2f), Capacity = 16,
        ColourOverLife = new((0, Color.FromRgb(0xB9B0A8)), (1, Color.FromRgb(0xEDE6DC))),
    };

    /// <summary>Adds smoke at a place in the house's own space.</summary>
    public static void AddTo(SceneObject house, Vector3 at)
    {
        if (!Window.IsOpen)
            return;
        var chimney = new SceneObject("Smoke", house) { LocalPosition = at, LocalRotation = Rotations.Look(Vector3.UnitY) };
        var smoke = chimney.Add(new ParticleSystem { Settings = Settings });
        chimney.Add<PerformaceRegister>(register => register.m_Smoke.Add(smoke));
    }
}
