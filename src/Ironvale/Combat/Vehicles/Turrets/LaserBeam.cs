using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// A laser beam that ends at the first object that would stop a shot, or fades away towards the end of its range. It draws itself
/// with the line component on the same object.
/// </summary>
public sealed class LaserBeam : Component
{
    private static readonly Wait Interval = Wait.Seconds(0.05);

    private Line m_line = null!;

    /// <summary>The gun on which the laser sits.</summary>
    [NotAuthored] public GunLaying? Gun { get; set; }

    /// <summary>The greatest length in metres.</summary>
    public float distance { get; set; }

    [NotAuthored] public Color Colour { get => m_line.Colour; set => m_line.Colour = value.WithAlpha(m_line.Colour.A); }

    /// <summary>The present length in metres.</summary>
    public float Length => m_line.Points[1].Z;

    protected override void OnCreated()
    {
        m_line = Object.Require<Line>();
        m_line.Points.Clear();
        m_line.Points.AddRange([Vector3.Zero, Vector3.Zero]);
    }

    protected override void OnEnabled() => StartRoutine(Refresh());

    private IEnumerator<Wait?> Refresh()
    {
        while (true)
        {
            Point();
            var stopsShots = CollisionLayers.MaskOf(Layers.Number("weapon"));
            m_line.Fades = !Probe.Ray(Position, Object.Forward, distance, stopsShots, out var hit);
            if (!Numbers.AreClose(hit.Distance, Length))
                m_line.Points[1] = new Vector3(0, 0, hit.Distance);
            yield return Interval;
        }
    }

    /// <summary>
    /// Points the beam along the barrel, or lower at the target. Shots fall on their way, so the barrel points above a distant
    /// target, and the beam would pass over soldiers.
    /// </summary>
    private void Point()
    {
        Object.LocalRotation = Quaternion.Identity;
        if (Gun?.Target is { } target && Vector3.Normalize(target - Position) is var way && way.Y < Object.Forward.Y)
            Object.Rotation = Rotations.Look(way);
    }
}
