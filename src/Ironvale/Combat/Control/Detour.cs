using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Control;

/// <summary>
/// Leads a player's vehicle around something short that it was driven against, such as sandbags. Without this, the vehicle would
/// stand still there until the player steers aside. Long obstacles, such as houses and cliffs, still stop it.
/// </summary>
internal sealed class Detour
{
    // The vehicle is stopped when it has driven slower than k_Slow, in metres per second, for k_Patience seconds.
    private const float k_Slow = 0.7f;
    private const double k_Patience = 0.5;

    // The greatest distance in metres by which the vehicle moves aside, the distance from one place that is tried to the next,
    // and the free way that the vehicle needs there.
    private const float k_Farthest = 5;
    private const float k_Stride = 1;
    private const float k_FreeWay = 6;

    // The degrees by which the vehicle turns aside, and the seconds after which it gives up.
    private const float k_Turn = 80;
    private const double k_Longest = 2.5;

    // Half the width of a vehicle with some room, and the height of its middle, in metres. Steps and slopes are below.
    private const float k_Girth = 1.7f;
    private const float k_Height = 2.3f;

    // The least length of the player's input, and the degrees by which the player may change its direction during a detour.
    private const float k_Driving = 0.5f;
    private const float k_Steered = 30;

    private double m_MovedAt;
    private double m_TurnedAt;

    // The degrees by which the vehicle is turned aside now, and the input with which that began.
    private float m_Aside;
    private Vector2 m_Wanted;

    /// <summary>Returns the input for the vehicle, which is the player's own except during a detour.</summary>
    /// <param name="input">The direction in which the player wants to drive, as seen on the screen.</param>
    /// <param name="vehicle">The player's vehicle.</param>
    public Vector2 Apply(Vector2 input, LandVehicle vehicle)
    {
        if (input.Length() < k_Driving || Camera.Main is not { } camera)
        {
            Stop();
            return input;
        }
        var way = Vectors.AlongGround(camera.Object.Right * input.X + Vectors.AlongGround(camera.Object.Forward) * input.Y);
        var place = vehicle.Position + Vector3.UnitY * k_Height;
        if (m_Aside != 0)
        {
            if (Clock.HasPassed(m_TurnedAt, k_Longest) || Angle(input, m_Wanted) > k_Steered || IsFree(place, way, k_FreeWay))
                Stop();
        }
        else if (Vector3.Dot(vehicle.currentSpeed, way) > k_Slow)
        {
            m_MovedAt = Clock.GameTime;
        }
        else if (Clock.HasPassed(m_MovedAt, k_Patience))
        {
            Stop();
            if (!IsFree(place, way, k_FreeWay))
                Begin(input, place, way);
        }
        return m_Aside == 0 ? input : Turned(input, m_Aside);
    }

    /// <summary>Turns the vehicle to the nearest place beside it from which the way is free, if there is one.</summary>
    private void Begin(Vector2 input, Vector3 place, Vector3 way)
    {
        var right = Vector3.Cross(Vector3.UnitY, way);
        for (var away = k_Stride; away <= k_Farthest; away += k_Stride)
        {
            foreach (var side in (ReadOnlySpan<int>)[1, -1])
            {
                if (!IsFree(place, right * side, away) || !IsFree(place + right * side * away, way, k_FreeWay))
                    continue;
                m_Aside = -side * k_Turn;
                m_Wanted = input;
                m_TurnedAt = Clock.GameTime;
                return;
            }
        }
    }

    private void Stop()
    {
        m_Aside = 0;
        m_MovedAt = Clock.GameTime;
    }

    private static bool IsFree(Vector3 from, Vector3 way, float metres) =>
        !Probe.Sphere(from, k_Girth, way, metres, GameLayers.Obstacles | 1 << GameLayers.IgnoreRaycast, out _, triggers: false);

    private static float Angle(Vector2 one, Vector2 other) =>
        MathF.Acos(Math.Clamp(Vector2.Dot(Vector2.Normalize(one), Vector2.Normalize(other)), -1, 1)) * Rotations.ToDegrees;

    private static Vector2 Turned(Vector2 input, float degrees) =>
        Vector2.Transform(input, Matrix3x2.CreateRotation(degrees * Rotations.ToRadians));
}
