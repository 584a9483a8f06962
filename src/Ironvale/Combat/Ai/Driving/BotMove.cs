using Ironvale.Combat.Control;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Navigation;
using Ironvale.Net;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Drives a vehicle along the path of its navigation agent, with the same inputs as a player's. Paths of other units treat a
/// bot's vehicle as a moving agent, and a player's vehicle as an obstacle.
/// </summary>
public sealed partial class BotMove : KvoNetworkBehaviour
{
    /// <summary>Seconds over which changes of the input are smoothed.</summary>
    private const float k_Smoothing = 0.15f;

    /// <summary>
    /// The least throttle with which a bot drives a vehicle with tracks, because it can turn such a vehicle only while it drives.
    /// </summary>
    private const float k_TrackThrottle = 0.15f;

    /// <summary>Metres from the vehicle within which a place for its agent is searched on the navigation mesh.</summary>
    private const float k_FarthestWay = 15;

    /// <summary>
    /// The vertical part of the vehicle's up direction below which the vehicle lies on its side or roof; 1 is upright.
    /// </summary>
    private const float k_TippedOver = 0.35f;

    private NavigationAgent? m_NavMeshAgent;
    private NavigationObstacle? m_NavMeshObstacle;
    private AutoFire? m_AutoFire;

    // The smoothed inputs: x turns, y drives.
    private Vector2 smoothDeltaPosition;
    private bool m_boot;

    public LandVehicle? m_TankMovement { get; set; }

    /// <summary>Sets whether a bot drives the vehicle. Only the server finds ways for bots.</summary>
    public void configBotOrPlayer(bool pBot)
    {
        m_boot = pBot;
        m_NavMeshObstacle?.Enabled = !pBot;
        m_NavMeshAgent?.Enabled = pBot && isServer;
    }

    /// <summary>Called each time the vehicle begins to take part in the match.</summary>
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

    public override void resetInstance()
    {
        base.resetInstance();
        smoothDeltaPosition = Vector2.Zero;
        m_HeldFor = 0;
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
        // Any drive input puts the vehicle back onto its wheels.
        if (Object.Up.Y < k_TippedOver)
            return Vector2.UnitY;
        if (FindWayOffLine() is { } aside)
            return Towards(aside, vehicle);
        // A vehicle that aims with its hull has to stand while it aims.
        var isAiming = vehicle.AimsWithHull && m_AutoFire is { seekTarget: true };
        if (isAiming || m_NavMeshAgent is not { IsRunning: true } agent)
            return Vector2.Zero;
        if (agent.HasPath || !agent.IsOnMesh)
            TakeAlong(agent);
        if (!agent.HasPath)
            return Vector2.Zero;
        // A vehicle that was pushed off the navigation mesh first drives back to its agent, which is still on the mesh.
        var way = IsFarFrom(agent) ? agent.NextPosition - Position : agent.DesiredVelocity;
        if (way == Vector3.Zero || MustWaitForTraffic(Vector3.Normalize(way)))
            return Vector2.Zero;
        return Towards(AvoidOwnMines(Vector3.Normalize(way), vehicle.bounds.Size.X), vehicle);
    }

    private Vector2 Towards(Vector3 way, LandVehicle vehicle)
    {
        var wish = new Vector2(Vector3.Dot(way, Object.Right), Vector3.Dot(way, Object.Forward));
        // A bot can't turn a vehicle with tracks on the spot. With its goal exactly to its left or right, the vehicle would never
        // move.
        if (vehicle.treadmills && MathF.Abs(wish.Y) < k_TrackThrottle)
            wish.Y = k_TrackThrottle;
        return wish;
    }

    /// <summary>
    /// The agent moves ahead by itself. When the vehicle can't follow, this moves the agent back to the vehicle, or to the
    /// nearest place on the mesh.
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
