using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Net;

/// <summary>
/// Keeps an object's pose and motion in step on every peer. Whoever has the authority over it moves it; an owner's client tells
/// the server, and the server tells everybody else. There the object glides to where it is said to be.
/// </summary>
public sealed partial class KvoNetworkTransform : NetComponent
{
    private Body? m_body;

    public TransformSyncMode transformSyncMode { get; set; }

    /// <summary>Seconds between two messages about the object, at least. With 0 neither owner nor server sends any.</summary>
    public float sendInterval { get; set => field = MathF.Max(value, 0); } = 0.1f;

    public int channel { get; set; } = 1;

    public AxisSyncMode syncRotationAxis { get; set; } = AxisSyncMode.AxisXYZ;

    public CompressionSyncMode rotationSyncCompression { get; set; }

    /// <summary>Whether a body's spin travels too.</summary>
    public bool syncSpin { get; set; }

    /// <summary>Whether a body's velocity travels too, and copies are steered by theirs.</summary>
    public bool syncVelocity { get; set; } = true;

    /// <summary>Metres, and also degrees, that the object must have moved before the server tells the clients.</summary>
    public float movementTheshold { get; set => field = MathF.Max(value, 0); } = 0.001f;

    /// <summary>The same for the square of a body's speed; 0 leaves the speed out of it.</summary>
    public float velocityThreshold { get; set => field = MathF.Max(value, 0); } = 0.0001f;

    /// <summary>Metres from which on the object jumps to where it should be instead of gliding there.</summary>
    public float snapThreshold { get; set => field = value < 0 ? 0.01f : value; } = 5;

    /// <summary>
    /// How fast copies turn to where they should look: for a body the share of the way per second, so a vehicle that turns
    /// quickly wants about 10; for a plain object the share per physics step. With 0 they look there at once.
    /// </summary>
    public float interpolateRotation { get; set => field = value < 0 ? 0.01f : value; } = 1;

    /// <summary>
    /// How fast copies go to where they should be: for a body the share of the way per interval, for a plain object per physics
    /// step. With 0 they are there at once.
    /// </summary>
    public float interpolateMovement { get; set => field = value < 0 ? 0.01f : value; } = 1;

    /// <summary>In a plane only: a body in the air falls by itself, whatever is said of its height.</summary>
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
        // The velocity that steered the copy is not its driver's.
        if (lastSyncTime != 0 && m_body.IsAlive())
            m_body.Velocity = Vector3.Zero;
        lastSyncTime = 0;
        // Others may have seen it elsewhere last.
        m_mustTell = true;
    }

    protected override void OnAuthorityLost()
    {
        // What the server said meanwhile was not listened to, so there is nowhere to glide to yet.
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
