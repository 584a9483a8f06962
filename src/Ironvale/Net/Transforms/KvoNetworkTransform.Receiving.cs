using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

public sealed partial class KvoNetworkTransform
{
    // Metres per second. Poses with a higher speed are refused. The limit leaves room for falls and blasts.
    private const float k_FastestDriven = 200;

    // How many poses of an owner a server checks in one frame. Checking a far place can take a millisecond.
    private const int k_MostAtOnce = 5;

    /// <summary>
    /// On the server: the recent path of an object that a client drives; null until the first pose has arrived.
    /// </summary>
    internal Track? Track { get; private set; }

    /// <summary>
    /// The pose and motion to which this device's copy of the object glides: those in the last accepted block, which is a message
    /// about the object's pose. Until the next one, a body's position moves on with its velocity.
    /// </summary>
    private Motion m_target;

    /// <summary>On the server: the last accepted pose and motion, from which the target has moved on since.</summary>
    private Motion m_accepted;

    /// <summary>
    /// On the server: the pose that the owner last sent, if <see cref="IsAllowed"/> changed it because the object can't have got
    /// that far yet, or if too many came at once.
    /// </summary>
    private Motion? m_claimed;

    // The frame in which poses were last checked, and how many have arrived in it.
    private long m_checkedIn;
    private int m_atOnce;

    /// <summary>
    /// Game time at which the received pose was last updated; 0 while there is no received pose to follow, as after a change of
    /// authority. With 0, a server sends the pose of its own copy instead of the one that the owner last sent.
    /// </summary>
    public double lastSyncTime { get; set; }

    public Vector3 targetSyncPosition => m_target.Position;

    public Vector3 targetSyncVelocity => m_target.Velocity;

    public Quaternion targetSyncRotation3D => m_target.Rotation;

    /// <summary>The rotation about the z axis in degrees. A fixed name that nothing uses.</summary>
    public float targetSyncRotation2D => Rotations.ToEuler(m_target.Rotation).Z;

    [HandlesMessage(KVOMsgType.MsgLocalPlayerTransform, NetSender.Member, 80, OnClients = true)]
    public static void HandleTransform(NetMessage message)
    {
        var netId = message.Reader.ReadPacked();
        if (NetServer.Find(netId) is not { } one)
            message.Connection.Blame(
                $"HandleTransform got transform data for object {netId}, which does not exist.", NetLogLevel.Error);
        else if (one.Object.Get<KvoNetworkTransform>() is not { } sync)
            message.Connection.Blame("HandleTransform null target", NetLogLevel.Error);
        else if (!one.OwnerHasAuthority)
            message.Connection.Blame("HandleTransform no localPlayerAuthority", NetLogLevel.Error);
        else if (message.Connection.Owned.Count == 0)
            message.Connection.Blame("HandleTransform object not owned by connection", NetLogLevel.Error);
        else if (!message.Connection.Owns(netId))
            message.Connection.Blame($"HandleTransform netId:{netId} is not for a valid player");
        else
            sync.ReadFromOwner(message);
    }

    protected override void ReadState(NetReader reader, bool initial)
    {
        if (!initial && reader.ReadPacked() == 0)
            return;
        if (ReadBlock(reader, initial))
            lastSyncTime = Clock.GameTime;
    }

    private void ReadFromOwner(NetMessage message)
    {
        // Each owner numbers its own blocks, so those of a new owner aren't compared with the numbers of the previous one.
        if (m_lastSender != message.Connection)
            m_receivedTime = double.NegativeInfinity;
        m_lastSender = message.Connection;
        if (!ReadBlock(message.Reader, initial: false))
            return;
        // The jump to where the server has placed the object is not part of the path that its owner has driven.
        if (lastSyncTime == 0)
            Track?.Clear();
        (Track ??= new Track()).Add(m_target.Position, m_target.Rotation);
        lastSyncTime = Clock.GameTime;
        if (!DrivesOn)
            return;
        // Passes the block on to the other clients immediately, so that their copies are as recent as possible.
        m_lastWord.Move();
        SendNow(1);
    }

    /// <summary>Reads a block. Returns false if it was refused.</summary>
    private bool ReadBlock(NetReader reader, bool initial)
    {
        if (transformSyncMode == TransformSyncMode.SyncNone)
            return false;
        _ = reader.ReadBool();
        var id = reader.ReadByte();
        var received = ReadMotion(reader);
        var said = received;
        if (HasAuthority || !IsPossible(received))
            return false;
        if (IsServer && IsOneTooMany())
        {
            if (IsInOrder(id))
                m_claimed = received;
            return false;
        }
        if (!IsAllowed(ref received) || !IsInOrder(id))
            return false;
        m_claimed = received.Position == said.Position ? null : said;
        m_target = m_accepted = received;
        if (DrivesOn)
            Foresee(initial);
        Apply(initial);
        return true;
    }

    /// <summary>
    /// Whether many poses have already arrived in this frame, as after a delay in the connection or from a client that wants to
    /// slow the server down.
    /// </summary>
    private bool IsOneTooMany()
    {
        if (m_checkedIn != Clock.Frame)
            (m_checkedIn, m_atOnce) = (Clock.Frame, 0);
        return ++m_atOnce > k_MostAtOnce;
    }

    /// <summary>
    /// An owner whose object stands still sends nothing more, so the server itself moves the object on to the pose that the owner
    /// claimed.
    /// </summary>
    private void GoToClaimed()
    {
        if (m_claimed is not { } said)
            return;
        m_claimed = null;
        var possible = said;
        if (HasAuthority || lastSyncTime == 0 || !IsAllowed(ref possible))
            return;
        if (possible.Position != said.Position)
            m_claimed = said;
        m_target = m_accepted = possible;
        Apply(initial: false);
        lastSyncTime = Clock.GameTime;
    }

    /// <summary>
    /// On the server: lets a vehicle rest at its last accepted place once its owner has sent nothing for a while. The other
    /// clients are told, so all copies of the vehicle are at the same place.
    /// </summary>
    private void RestInSilence()
    {
        if (!IsServer || HasAuthority || !DrivesOn || lastSyncTime == 0 || m_accepted.Velocity == Vector3.Zero
            || !Clock.HasPassed(m_receivedTime, k_Silence))
            return;
        m_accepted = m_accepted with { Velocity = Vector3.Zero, Spin = Vector3.Zero };
        m_claimed = m_claimed is { } said ? said with { Velocity = Vector3.Zero } : null;
        m_target = m_accepted;
        Apply(initial: false);
    }

    /// <summary>
    /// Reads the pose and motion in a block, but doesn't apply them yet. A rotation that isn't sent stays as it is; a velocity or
    /// spin that isn't sent is zero.
    /// </summary>
    private Motion ReadMotion(NetReader reader)
    {
        var motion = new Motion(Position, Rotation, Vector3.Zero, Vector3.Zero);
        motion.Position = IsInPlane
            ? new Vector3(reader.ReadVector2(), motion.Position.Z)
            : NetworkUtil.ReadCompressVector3(reader);
        if (IsBody && syncVelocity)
            motion.Velocity = IsInPlane ? new Vector3(reader.ReadVector2(), 0) : NetworkUtil.ReadCompressVector3(reader);
        if (SyncsRotation)
        {
            motion.Rotation = IsInPlane
                ? Rotations.FromEuler(0, 0, SyncedAngles.Read(reader, rotationSyncCompression))
                : SyncedAngles.ReadRotation(reader, syncRotationAxis, rotationSyncCompression);
        }
        if (IsBody && syncSpin)
        {
            motion.Spin = IsInPlane
                ? new Vector3(0, 0, SyncedAngles.Read(reader, rotationSyncCompression))
                : SyncedAngles.Read(reader, syncRotationAxis, rotationSyncCompression);
        }
        return motion;
    }

    private bool IsPossible(in Motion motion)
    {
        if (!IsServer && !PlayArea.HasRoom(motion.Position))
            return false;
        if (IsServer && !PlayArea.HasRoomForDriver(motion.Position))
        {
            Net.Owner?.Blame($"{Net.Owner} says that it is off the map.");
            return false;
        }
        return motion.Velocity.LengthSquared() < k_FastestDriven * k_FastestDriven;
    }

    private bool IsAllowed(ref Motion motion)
    {
        if (!IsServer)
            return true;
        return IsInPlane ? IsAllowedInPlane(ref motion) : IsAllowedInSpace(ref motion);
    }

    private bool IsAllowedInSpace(ref Motion motion)
    {
        if (clientMoveCallback3D is not { } check)
            return true;
        var (position, rotation, velocity, spin) = motion;
        if (transformSyncMode == TransformSyncMode.SyncCharacterController)
            velocity = Own.Velocity;
        var isAllowed = check(ref position, ref velocity, ref rotation);
        motion = new Motion(position, rotation, velocity, spin);
        return isAllowed;
    }

    private bool IsAllowedInPlane(ref Motion motion)
    {
        if (clientMoveCallback2D is not { } check)
            return true;
        var position = motion.Position.AsVector2();
        var velocity = motion.Velocity.AsVector2();
        var angle = Rotations.ToEuler(motion.Rotation).Z;
        var isAllowed = check(ref position, ref velocity, ref angle);
        motion = new Motion(
            new Vector3(position, motion.Position.Z), Rotations.FromEuler(0, 0, angle), new Vector3(velocity, 0), motion.Spin);
        return isAllowed;
    }
}
