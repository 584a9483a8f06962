using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Take-off and landing, which only the server controls, and the forward lean in flight, which all clients show too.
/// </summary>
public sealed partial class Heli
{
    private const float k_FlightInterval = 0.04f;

    /// <summary>The downward slope of the nose for each metre per second of the helicopter's speed.</summary>
    private const float k_Lean = 0.025f;

    private const float k_ThinnestAgent = 0.2f;
    private const float k_ShortestWarming = 0.1f;
    private const float k_GroundReach = 20;

    /// <summary>
    /// The space at the underside or the top of the hull that has to stay free of vehicles on the layer Players. k_Room is its
    /// height in metres. k_Edge tells by how many metres it is shorter and narrower than the hull, so that vehicles beside the
    /// hull don't count.
    /// </summary>
    private const float k_Room = 0.8f;
    private const float k_Edge = 0.4f;

    /// <summary>
    /// For the search for a place with room for the hull, in metres: k_FarthestRoom is the greatest distance of the place,
    /// k_RoomStride the distance between two tried places, and k_GroundRoom the height from which walls count, since the ground
    /// may rise below the nose.
    /// </summary>
    private const float k_FarthestRoom = 8;
    private const float k_RoomStride = 2;
    private const float k_GroundRoom = 1;

    private bool m_InUpDown;
    private bool m_up;
    private bool m_HasLanded;
    private float m_InvSqrFlayHeight;
    private float m_UpDownSpeed;
    private float m_SqrArriveDistanceUpDown = 0.1f;
    private float m_EngineWarmingTime;
    private float m_IdleSeedRotor;
    private double m_startUpDownTime;
    private Vector3 m_targetPosition;
    private float m_RadiosNavMeshAgent;
    private float m_HeightNavMeshAgent;
    private float m_yGround;

    /// <summary>On the server: whether the helicopter is taking off or landing.</summary>
    public bool inUpDown => m_InUpDown;

    /// <summary>On the server: makes the helicopter take off. Returns false if it already flies at this height.</summary>
    /// <param name="pSpeed">The vertical speed in metres per second.</param>
    /// <param name="pEngineWarmingTime">Seconds until the rotors have their full speed.</param>
    /// <param name="pFlayHeight">The flying height in metres above the ground.</param>
    /// <param name="pSqrArriveDistance">The take-off ends when the squared distance to its highest point is below this.</param>
    public bool Up(float pSpeed, float pEngineWarmingTime, float pFlayHeight, float pSqrArriveDistance)
    {
        if (!Only.OnServer() || IsAt(GetGroundPosition(true) + Vector3.UnitY * pFlayHeight))
            return false;
        m_IdleSeedRotor = RotorPower;
        flayHeight = pFlayHeight;
        StartUpDown(up: true, pSpeed, pEngineWarmingTime, pSqrArriveDistance);
        return true;
    }

    /// <summary>On the server: makes the helicopter land. Returns false if it is on the ground already.</summary>
    /// <param name="pSpeed">The vertical speed in metres per second.</param>
    /// <param name="pEngineStopTime">Seconds after the landing until the rotors are slow.</param>
    /// <param name="pIdleSpeedRotor">The power that the rotors keep on the ground, from 0 to 1.</param>
    /// <param name="pSqrArriveDistance">
    /// The rotors slow down once the squared distance to the landing place is below this.
    /// </param>
    public bool Down(float pSpeed, float pEngineStopTime, float pIdleSpeedRotor, float pSqrArriveDistance)
    {
        if (!Only.OnServer() || IsAt(GetGroundPosition(true)))
            return false;
        flayHeight = Position.Y;
        m_IdleSeedRotor = pIdleSpeedRotor;
        StartUpDown(up: false, pSpeed, pEngineStopTime, pSqrArriveDistance);
        return true;
    }

    /// <summary>Returns the point on the ground below the helicopter.</summary>
    /// <param name="pCalcGround">Whether to search for the ground again instead of using the height that was found last.</param>
    public Vector3 GetGroundPosition(bool pCalcGround)
    {
        if (pCalcGround
            && Probe.Ray(
                Position + Vector3.UnitY, -Vector3.UnitY, k_GroundReach, 1 << GameLayers.Ground, out var hit, triggers: false))
            m_yGround = hit.Point.Y;
        return Position with { Y = m_yGround };
    }

    protected override void OnPhysicsStep()
    {
        m_CurrentSpeed = Vector3.Lerp(m_CurrentSpeed, (Position - m_LastPosition) / Clock.PhysicsStep, 0.3f);
        m_LastPosition = Position;
        TurnRotors();
        // While the helicopter aims, the aiming turns it instead of the navigation agent.
        if (isServer)
            m_NavMeshAgent.TurnsObject = m_AutoFire is not { seekTarget: true };
    }

    private bool IsAt(Vector3 place) => Vector3.DistanceSquared(Position, place) <= m_SqrArriveDistanceUpDown;

    private void StartUpDown(bool up, float pSpeed, float pWarming, float pSqrArriveDistance)
    {
        m_UpDownSpeed = pSpeed;
        m_SqrArriveDistanceUpDown = pSqrArriveDistance;
        m_InvSqrFlayHeight = 1 / MathF.Max(flayHeight * flayHeight, 0.01f);
        m_EngineWarmingTime = MathF.Max(pWarming, k_ShortestWarming);
        m_up = up;
        m_HasLanded = false;
        m_InUpDown = true;
        m_startUpDownTime = Clock.GameTime;
        m_NavMeshAgent.Enabled = false;
        m_targetPosition = FindRoom(GetGroundPosition(false)) + Vector3.UnitY * (up ? flayHeight : 0);
    }

    /// <summary>
    /// Returns the nearest place on the ground where the hull touches no wall. The helicopter drifts there while it rises or
    /// sinks. Returns the given place if there is none within k_FarthestRoom.
    /// </summary>
    private Vector3 FindRoom(Vector3 below)
    {
        var hull = Object.Require<BoxCollider>().Size;
        var room = hull with { Y = MathF.Max(hull.Y - k_GroundRoom, k_GroundRoom) };
        for (var away = 0f; away <= k_FarthestRoom; away += k_RoomStride)
        {
            for (var turn = 0; turn < (away == 0 ? 1 : 360); turn += 45)
            {
                var wanted = below + Vector3.Transform(Vector3.UnitZ * away, Rotations.FromEuler(0, turn, 0));
                if (NavigationMesh.Current.FindNearest(wanted, k_RoomStride, out var place, m_NavMeshAgent.WallDistance)
                    && Probe.IsFree(
                        place + Vector3.UnitY * (k_GroundRoom + room.Y / 2), room, Rotation, GameLayers.Scenery))
                    return place;
            }
        }
        return below;
    }

    private IEnumerator<Wait?> Fly()
    {
        var last = Clock.GameTime;
        while (true)
        {
            yield return null;
            var elapsed = (float)(Clock.GameTime - last);
            if (elapsed <= k_FlightInterval)
                continue;
            last = Clock.GameTime;
            Lean();
            // Where the ground is lower, a tank can drive under the tail of a helicopter that has landed. The helicopter then
            // rises and lands again.
            if (isServer && m_HasLanded && IsTouchedFromBelow())
            {
                m_HasLanded = false;
                m_InUpDown = true;
            }
            if (isServer && m_InUpDown)
            {
                if (m_up)
                    UpdateUp(elapsed);
                else
                    UpdateDown(elapsed);
            }
            UpdateDust();
        }
    }

    private void Lean()
    {
        var direction = Object.Forward;
        if (!m_InUpDown)
            direction -= Vector3.UnitY * (m_CurrentSpeed.Length() * k_Lean);
        var body = Object.Children[0];
        body.Rotation = Quaternion.Normalize(Quaternion.Lerp(body.Rotation, Rotations.Look(direction), 0.1f));
    }

    private void UpdateUp(float elapsed)
    {
        var warmed = (float)(Clock.GameTime - m_startUpDownTime) / m_EngineWarmingTime;
        if (warmed >= 1)
        {
            // A tank can drive onto a drone, which would lift it. The drone stays on the ground until the tank has left.
            var goal = IsTouchedFromAbove() ? GetGroundPosition(false) : m_targetPosition;
            Position = Vectors.MoveTowards(Position, goal, m_UpDownSpeed * elapsed);
            var left = Vector3.DistanceSquared(Position, m_targetPosition);
            FitAgent(left * m_InvSqrFlayHeight);
            if (left < m_SqrArriveDistanceUpDown)
            {
                m_NavMeshAgent.BaseOffset = flayHeight;
                m_InUpDown = false;
                m_NavMeshAgent.Enabled = true;
            }
        }
        RotorPower = MathF.Min(1, MathF.Max(m_IdleSeedRotor, warmed));
    }

    private void UpdateDown(float elapsed)
    {
        var left = Vector3.DistanceSquared(Position, m_targetPosition);
        var power = 1f;
        var isPushed = IsTouchedFromBelow();
        if (left < m_SqrArriveDistanceUpDown && !isPushed)
        {
            power = 1 - (float)(Clock.GameTime - m_startUpDownTime) / m_EngineWarmingTime;
            m_InUpDown = power > 0;
            m_HasLanded = !m_InUpDown;
        }
        else
        {
            m_startUpDownTime = Clock.GameTime;
            if (isPushed)
                Position = Vectors.MoveTowards(Position, Position with { Y = flayHeight }, m_UpDownSpeed * elapsed);
            else if (IsFreeBelow())
                Position = Vectors.MoveTowards(Position, m_targetPosition, m_UpDownSpeed * elapsed);
            m_NavMeshAgent.BaseOffset = flayHeight;
        }
        RotorPower = MathF.Min(1, MathF.Max(m_IdleSeedRotor, power));
        FitAgent(1 - left * m_InvSqrFlayHeight);
    }

    /// <summary>
    /// Whether no vehicle on the layer Players is between the helicopter and its landing place. The helicopter waits until the
    /// vehicle has left, since it would press the vehicle into the ground.
    /// </summary>
    private bool IsFreeBelow()
    {
        var height = Position.Y - m_targetPosition.Y;
        var room = Object.Require<BoxCollider>().Size with { Y = height };
        return Probe.IsFree(Position - Vector3.UnitY * (height / 2), room, Rotation, 1 << GameLayers.Players);
    }

    /// <summary>
    /// Whether a vehicle on the layer Players is directly below the hull. The helicopter gives way upwards, since a tank that
    /// drives up a slope there would be pressed into the ground.
    /// </summary>
    private bool IsTouchedFromBelow() => IsTouchedAt(0);

    /// <summary>Whether a vehicle on the layer Players is directly above the hull.</summary>
    private bool IsTouchedFromAbove() => IsTouchedAt(Object.Require<BoxCollider>().Size.Y);

    /// <param name="height">The height above the underside of the hull, in metres.</param>
    private bool IsTouchedAt(float height)
    {
        var hull = Object.Require<BoxCollider>().Size;
        var room = new Vector3(hull.X - k_Edge, k_Room, hull.Z - k_Edge);
        return !Probe.IsFree(Position + Vector3.UnitY * height, room, Rotation, 1 << GameLayers.Players);
    }

    /// <summary>Adapts the navigation agent to the height: high in the air the helicopter doesn't block other units.</summary>
    /// <param name="nearness">1 on the ground, and less the higher the helicopter is.</param>
    private void FitAgent(float nearness)
    {
        m_NavMeshAgent.Radius = MathF.Max(k_ThinnestAgent, m_RadiosNavMeshAgent * nearness);
        m_NavMeshAgent.Height = Position.Y + m_HeightNavMeshAgent;
    }
}
