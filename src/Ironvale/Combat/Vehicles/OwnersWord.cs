using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// On the server: checks the poses that a client on another machine sends for its vehicle. If the vehicle can't have driven that
/// far yet, the server moves it there as fast as it can drive, around walls too; so a vehicle that was thrown by a blast or was
/// offline for a moment soon has the right place. If no vehicle can be at the place, the server keeps it where it can be, and
/// records the report as an error of the client. Clients with too many errors are disconnected.
/// </summary>
/// <param name="vehicle">The vehicle.</param>
/// <param name="sync">The component that receives the owner's poses.</param>
internal sealed class OwnersWord(LandVehicle vehicle, KvoNetworkTransform sync)
{
    /// <summary>
    /// Seconds of driving that may arrive together after a delay in the connection, and metres that a blast may throw a vehicle.
    /// </summary>
    private const float k_Late = 1;
    private const float k_Thrown = 5;

    /// <summary>
    /// The speed that a client reports moves the copies of its vehicle until the next pose arrives. It may be this many metres
    /// per second above the speed at which the vehicle has moved, which is an average that follows changes in k_PaceTime seconds.
    /// </summary>
    private const float k_Gain = 3;
    private const float k_PaceTime = 0.3f;

    /// <summary>Seconds for which older poses can still arrive after the server has moved a vehicle.</summary>
    private const float k_OldNews = 1;

    /// <summary>
    /// How untrue poses are judged. k_Doubt is the difference in metres from a possible pose that is still accepted. A larger
    /// difference is recorded as an error of the client after k_Patience seconds, and then again every k_BlameInterval seconds.
    /// </summary>
    private const float k_Doubt = 1;
    private const float k_Patience = 1;
    private const float k_BlameInterval = 0.2f;

    /// <summary>Seconds between two searches for a way around a wall, which take much longer than the other checks.</summary>
    private const float k_SearchInterval = 0.1f;

    private readonly DrivableGround m_Ground = new(vehicle);
    private float m_Metres = float.PositiveInfinity;
    private double m_Since;
    private float m_Pace;
    private double m_FarSince = double.PositiveInfinity;
    private double m_BlameAt;
    private double m_SearchedAt = double.NegativeInfinity;
    private Vector3 m_Last;

    /// <summary>Whether the client's last pose was possible, apart from its speed.</summary>
    private bool m_IsTrue = true;

    /// <summary>Changes a pose to a possible one. Returns false for a pose that has to be ignored.</summary>
    public bool Check(ref Vector3 position, ref Vector3 velocity, ref Quaternion rotation)
    {
        if (!FairPlay.IsOfStranger(vehicle))
            return true;
        // A wreck stays where the tank was destroyed. Its owner may not know of the destruction yet.
        if (vehicle.m_health?.IsDeath() == true)
            return false;
        var fastest = m_Ground.Fastest;
        var most = fastest * k_Late + k_Thrown;
        var seconds = (float)(Clock.GameTime - m_Since);
        m_Metres = MathF.Min(most, m_Metres + seconds * fastest);
        m_Since = Clock.GameTime;
        // The server's copy of the vehicle may be ahead of the owner's last pose, so the last accepted pose is used.
        var isFirst = sync.lastSyncTime == 0;
        var from = isFirst ? vehicle.Position : m_Last;
        if (isFirst)
            m_Ground.Place(from);
        var hasRoom = m_Ground.HasRoom(position, rotation);
        var isOpen = hasRoom && m_Ground.IsOpen(from, position, rotation);
        if (isFirst && IsOldNews(isOpen && ((position - from) with { Y = 0 }).Length() <= most))
            return false;
        m_FarSince = double.PositiveInfinity;
        var claimed = position;
        var mustWait = hasRoom && !isOpen && !Clock.HasPassed(m_SearchedAt, k_SearchInterval);
        var isHeld = !isOpen && !(hasRoom && !mustWait && DrivesAround(from, ref position, ref velocity, rotation, fastest));
        if (isHeld)
        {
            position = from;
            velocity = Vector3.Zero;
        }
        else if (isOpen)
            LimitSpeed(from, ref position, ref velocity, fastest);
        var onItsWay = isHeld ? claimed : position;
        m_Ground.Limit(ref position);
        if (position.Y < onItsWay.Y)
        {
            // The server's copy of the vehicle must not continue to fly up from the lowered position.
            velocity.Y = MathF.Min(velocity.Y, 0);
            // The client may say that the vehicle flies above a wall, so that it would come down inside the wall.
            if (!m_Ground.HasRoom(position, rotation))
                position = from;
        }
        m_Ground.Limit(position, ref rotation);
        m_Pace = m_Pace * MathF.Exp(-seconds / k_PaceTime) + Vector3.Distance(from, position) / k_PaceTime;
        velocity = Slowed(velocity, MathF.Min(m_Pace + k_Gain, fastest));
        m_Last = position;
        if (!mustWait)
            Judge(Vector3.Distance(onItsWay, position) < k_Doubt, claimed);
        return true;
    }

    /// <summary>
    /// Whether a pose is ignored because the vehicle was there before the server moved it. The client can't have driven there
    /// since.
    /// </summary>
    private bool IsOldNews(bool isNear)
    {
        if (isNear)
            return false;
        m_FarSince = Math.Min(m_FarSince, Clock.GameTime);
        return !Clock.HasPassed(m_FarSince, k_OldNews);
    }

    /// <summary>
    /// Moves the vehicle towards a place behind a wall. Some poses get lost, and the next one may come from behind a corner.
    /// Returns false if there is no way around the wall.
    /// </summary>
    private bool DrivesAround(
        Vector3 from, ref Vector3 position, ref Vector3 velocity, Quaternion rotation, float fastest)
    {
        m_SearchedAt = Clock.GameTime;
        if (m_Ground.WayAround(from, position, rotation) is not { } corners)
            return false;
        foreach (var corner in corners.Append(position))
        {
            var next = corner;
            LimitSpeed(from, ref next, ref velocity, fastest);
            from = next;
            if (next != corner)
                break;
        }
        position = from;
        return true;
    }

    private void LimitSpeed(Vector3 from, ref Vector3 position, ref Vector3 velocity, float fastest)
    {
        var way = (position - from) with { Y = 0 };
        var length = way.Length();
        if (length > m_Metres)
        {
            position = Vector3.Lerp(from, position, m_Metres / length);
            velocity = Vector3.Normalize(way) * MathF.Min(velocity.Length(), fastest);
            length = m_Metres;
        }
        m_Metres -= length;
    }

    private static Vector3 Slowed(Vector3 velocity, float most) =>
        velocity.Length() > most ? Vector3.Normalize(velocity) * most : velocity;

    private void Judge(bool isTrue, Vector3 claimed)
    {
        if (!isTrue && m_IsTrue)
            m_BlameAt = Clock.GameTime + k_Patience;
        else if (!isTrue && Clock.GameTime > m_BlameAt)
        {
            m_BlameAt = Clock.GameTime + k_BlameInterval;
            FairPlay.Blame(vehicle.Net, $"says that it is at {claimed:0.0}, where it can't be");
        }
        m_IsTrue = isTrue;
    }
}
