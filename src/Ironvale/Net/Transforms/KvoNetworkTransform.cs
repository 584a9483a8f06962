using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Net;

/// <summary>
/// Keeps an object's pose and motion the same on the server and on all clients. The device with authority over the object moves
/// it. An owner's client sends the pose to the server, and the server sends it to all other clients, where the object glides to
/// the new pose.
/// </summary>
public sealed partial class KvoNetworkTransform : NetComponent
{
    private Body? m_body;

    public TransformSyncMode transformSyncMode { get; set; }

    /// <summary>
    /// The usual time in seconds between two messages about a moving object. With 0 the server sends none of its own, and the
    /// owner's client may send one in every frame.
    /// </summary>
    public float sendInterval { get; set => field = MathF.Max(value, 0); } = 0.1f;

    public int channel { get; set; } = 1;

    public AxisSyncMode syncRotationAxis { get; set; } = AxisSyncMode.AxisXYZ;

    public CompressionSyncMode rotationSyncCompression { get; set; }

    /// <summary>Whether a body's spin is sent too.</summary>
    public bool syncSpin { get; set; }

    /// <summary>Whether a body's velocity is sent too. It then moves the copies of the object on the other devices.</summary>
    public bool syncVelocity { get; set; } = true;

    /// <summary>
    /// The distance in metres, and also the angle in degrees, that the object must have moved before the server sends its pose.
    /// </summary>
    public float movementTheshold { get; set => field = MathF.Max(value, 0); } = 0.001f;

    /// <summary>The change of a body's squared speed that makes the server send its pose; 0 ignores the speed.</summary>
    public float velocityThreshold { get; set => field = MathF.Max(value, 0); } = 0.0001f;

    /// <summary>A copy that is farther than this many metres from its new position jumps there instead of gliding.</summary>
    public float snapThreshold { get; set => field = value < 0 ? 0.01f : value; } = 5;

    /// <summary>
    /// How quickly copies turn to the received rotation. In each physics step they turn a share of the remaining angle: this
    /// number multiplied by the length of the step. The length is measured in seconds for a body (about 10 suits vehicles that
    /// turn quickly), in tenths of a second for a character, in send intervals for a body in a plane, and is 1 for a plain
    /// object. With 0 they turn immediately.
    /// </summary>
    public float interpolateRotation { get; set => field = value < 0 ? 0.01f : value; } = 1;

    /// <summary>
    /// The share of the distance to the received position that copies move: in each send interval for characters and for bodies
    /// in a plane that send their velocity, otherwise in each physics step. For vehicles, which drive on by themselves, all
    /// numbers above 0 do the same. With 0 copies jump there immediately.
    /// </summary>
    public float interpolateMovement { get; set => field = value < 0 ? 0.01f : value; } = 1;

    /// <summary>Only for movement in a plane: with false, a copy above the received height falls by itself.</summary>
    public bool grounded { get; set; } = true;

    public ClientMoveCallback3D? clientMoveCallback3D { get; set; }

    public ClientMoveCallback2D? clientMoveCallback2D { get; set; }

    protected override int Channel => channel;

    protected override float SendInterval => sendInterval;

    protected override bool MayGetLost => m_lastWord.IsOwed;

    protected override bool IsWantedBy(NetConnection client) => Sight.Wants(client, m_written.Position, m_sendId);

    private bool IsBody => transformSyncMode is TransformSyncMode.SyncRigidbody2D or TransformSyncMode.SyncRigidbody3D;

    private bool IsInPlane => transformSyncMode == TransformSyncMode.SyncRigidbody2D;

    private bool SyncsRotation => syncRotationAxis != AxisSyncMode.None;

    protected override void OnCreated()
    {
        m_body = Object.Get<Body>();
        m_written = new Motion(Position, Rotation, Vector3.Zero, Vector3.Zero);
    }

    protected override void OnServerStart()
    {
        lastSyncTime = 0;
        m_lastSender = null;
        ResetCounters();
    }

    protected override void OnClientStart() => ResetCounters();

    protected override void OnAuthorityGained()
    {
        // The velocity moved the copy to its received pose; it is not the real motion of the object.
        if (lastSyncTime != 0 && m_body.IsAlive())
            m_body.Velocity = Vector3.Zero;
        lastSyncTime = 0;
        // Other devices may have another pose of the object, so this device's must be sent.
        m_mustTell = true;
    }

    protected override void OnAuthorityLost()
    {
        // This device ignored the poses from the server while it had authority, so there is no pose yet to glide to.
        lastSyncTime = 0;
        resetPackageSec(pSendRemote: true);
    }

    protected override void OnFrame()
    {
        if (!HasAuthority || !Net.OwnerHasAuthority || NetServer.IsActive || !Clock.HasPassed(m_lastSendTime, sendInterval))
            return;
        m_lastSendTime = Clock.GameTime;
        SendTransform();
    }

    protected override void OnPhysicsStep()
    {
        if (sendInterval == 0 || transformSyncMode == TransformSyncMode.SyncNone)
            return;
        GoToClaimed();
        RestInSilence();
        if (IsServer && DirtyBits == 0 && IsNews())
            MarkDirty(1);
        if (lastSyncTime != 0 && !HasAuthority && (IsClient || IsParked))
            Glide();
    }

    private bool IsNews()
    {
        var squareSpeed = IsBody && velocityThreshold > 0 ? velocityThreshold : float.PositiveInfinity;
        return IsWorthTelling(
            Net.Owner != m_toldOwner || HasMoved(Told, movementTheshold * movementTheshold, movementTheshold, squareSpeed));
    }
}
