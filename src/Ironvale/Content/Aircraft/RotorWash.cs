/*
 * Defines the dust template that AircraftKit gives to each Heli, drones included, and links its
 * particle system to DustLanding.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Aircraft;

/// <summary>Dust that the rotors of a low helicopter blow away on all sides.</summary>
public static class RotorWash
{
    public static readonly Template Template = new("RotorWash", static wash =>
    {
        // At 90 particles per second and at most 1.5 seconds of life, about 135 exist at once,
        // which fits the capacity of 180. The colour starts and ends with zero alpha, so the dust
        // fades in and out.
        var ring = wash.Add(new ParticleSystem
        {
            Settings = ParticleKinds.Dust with
            {
                PerSecond = 90,
                Capacity = 180,
                Lifetime = new(0.9f, 1.5f),
                Speed = new(6, 10),
                Spread = 180,
                Radius = 1.6f,
                Drag = 2.2f,
                Acceleration = new(0, -1, 0),
                Bounce = 0.1f,
                Size = new(0.9f, 1.6f),
                ColourOverLife = new(
                    (0, new(0.86f, 0.76f, 0.6f, 0)), (0.15f, new(0.88f, 0.79f, 0.63f, 0.62f)), (1, new(0.93f, 0.86f, 0.73f, 0))),
            },
        });
        wash.Add(new DustLanding { m_ParticleSystem = ring });
    });
}
