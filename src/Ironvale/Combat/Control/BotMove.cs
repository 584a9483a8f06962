using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Navigation;
using Ironvale.Net;

namespace Ironvale.Combat.Control;

/// <summary>
/// Drives a vehicle where its navigation agent wants to go, with the same inputs as a player's. It also decides whether others
/// see the vehicle as an agent, as bots are, or as an obstacle.
/// </summary>
public sealed partial class BotMove : KvoNetworkBehaviour
{
    /// <summary>Seconds in which a change of mind takes effect.</summary>
    private const float k_Smoothing = 0.15f;

    /// <summary>The throttle at which tracks begin to turn a vehicle, and a little more.</summary>
    private const float k_TrackThrottle = 0.15f;

    /// <summary>Metres from the vehicle within which it looks for a way.</summary>
    private const float k_FarthestWay = 15;

    /// <summary>As high as this or less its roof counts as lying on its side; 1 is upright.</summary>
    private const float k_TippedOver = 0.35f;

    private NavigationAgent? m_NavMeshAgent;
    private NavigationObstacle? m_NavMeshObstacle;
    private AutoFire? m_AutoFire;

    // Turn and drive.
    private Vector2 smoothDeltaPosition;
    private bool m_boot;

    public LandVehicle? m_TankMovement { get; set; }

    public void configBotOrPlayer(bool pBot)
    {
        m_boot = pBot;
        m_NavMeshObstacle?.Enabled = !pBot;
        m_NavMeshAgent?.Enabled = pBot;
    }

    /// <summary>The vehicle takes part in the match. Only the server's agents find ways.</summary>
    public void Enable()
    {
        if (isServer)
            configBotOrPlayer(HasAuthority && !IsLocalPlayer);
    }

    public void Disable()
    {
        m_NavMeshAgent?.Enabled = false;
        m_NavMeshObstacle?.Enabled = false;
    }

    protected override void OnCreated()
    {
        m_TankMovement ??= Object.Get<LandVehicle>();
        m_NavMeshObstacle = Object.Get<NavigationObstacle>();
        m_AutoFire = Object.Get<AutoFire>();
        m_NavMeshAgent = Object.Get<NavigationAgent>();
        if (m_NavMeshAgent is not null)
        {
            m_NavMeshAgent.MovesObject = false;
            m_NavMeshAgent.TurnsObject = false;
            m_NavMeshAgent.Enabled = false;
        }
    }

    protected override void OnServerStart()
    {
        base.OnServerStart();
        Enable();
    }

    protected override void OnAuthorityLost() => configBotOrPlayer(false);

    protected override void OnFrame()
    {
        if (!m_boot || !HasAuthority || IsLocalPlayer || m_TankMovement is not { } vehicle)
            return;
        var wish = GetFree(ReadWish(vehicle), vehicle);
        if (IsZero(wish) && IsZero(smoothDeltaPosition))
            return;
        smoothDeltaPosition = Vector2.Lerp(smoothDeltaPosition, wish, MathF.Min(1, Clock.FrameTime / k_Smoothing));
        vehicle.m_MoveRelative = false;
        vehicle.m_TurnInputValue = smoothDeltaPosition.X;
        vehicle.m_MovementInputValue = smoothDeltaPosition.Y;
    }

    private Vector2 ReadWish(LandVehicle vehicle)
    {
        // The vehicle is put back on its wheels as soon as its driver wants to drive, wherever to.
        if (Object.Up.Y < k_TippedOver)
            return Vector2.UnitY;
        // Who must turn round to aim can't drive elsewhere meanwhile.
        var isAiming = vehicle.AimsWithHull && m_AutoFire is { seekTarget: true };
        if (isAiming || m_NavMeshAgent is not { IsRunning: true } agent)
            return Vector2.Zero;
        if (agent.HasPath || !agent.IsOnMesh)
            TakeAlong(agent);
        if (!agent.HasPath)
            return Vector2.Zero;
        // Pushed to where no way leads, it first comes back to its agent.
        var way = IsFarFrom(agent) ? agent.NextPosition - Position : agent.DesiredVelocity;
        if (way == Vector3.Zero)
            return Vector2.Zero;
        way = AvoidOwnMines(Vector3.Normalize(way), vehicle.bounds.Size.X);
        var wish = new Vector2(Vector3.Dot(way, Object.Right), Vector3.Dot(way, Object.Forward));
        // Tracks don't turn a vehicle on the spot: with its goal right beside it, it would stand there for ever.
        if (vehicle.treadmills && MathF.Abs(wish.Y) < k_TrackThrottle)
            wish.Y = k_TrackThrottle;
        return wish;
    }

    /// <summary>
    /// The agent goes ahead by itself: it comes back, as near as there are ways, when the vehicle can't follow.
    /// </summary>
    private void TakeAlong(NavigationAgent agent)
    {
        if (IsFarFrom(agent))
            agent.NextPosition = Position;
        if ((IsFarFrom(agent) || !agent.IsOnMesh)
            && NavigationMesh.Current.FindNearest(Position, k_FarthestWay, out var place, agent.Radius)
                && (!agent.IsOnMesh || Vector3.Distance(place, agent.NextPosition) > agent.Radius))
            agent.Teleport(place);
    }

    private bool IsFarFrom(NavigationAgent agent) =>
        Vector3.DistanceSquared(agent.NextPosition, Position) > agent.Radius * agent.Radius;

    private static bool IsZero(Vector2 v) => Numbers.AreClose(v.X, 0) && Numbers.AreClose(v.Y, 0);
}
