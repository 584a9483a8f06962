using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Mines;

/// <summary>
/// Moves a mine to the nearest metal target, and attaches it to the first metal object that it touches. The server chooses the
/// target and detects the contact. After that, the server and each client let the mine follow its target by themselves.
/// </summary>
[ActsUnseen]
public sealed partial class MagneticForce : KvoNetworkBehaviour, IRangeView
{
    private static readonly WireFormat<Quaternion> SmallRotation = new(
        NetworkUtil.WriteCompressQuaternion, NetworkUtil.ReadCompressQuaternion);

    private readonly Action<SceneObject?> CallRpcOnStickOn;
    private readonly Synced<SceneObject?> m_Target;
    private readonly Synced<bool> m_magnetismStickOn;
    private readonly Synced<Vector3> m_targetNormal;
    private readonly Synced<Quaternion> m_OffSetRotation;
    private readonly Synced<Vector3> m_OffSetPosition;
    private Body m_Rigidbody = null!;
    private KvoNetworkTransform? m_Transform;
    private Explosion? m_Explosion;

    public MagneticForce()
    {
        var state = NewStateAfterZero();
        m_Target = state.Field(1, Wire.Object);
        m_magnetismStickOn = state.Flags().Flag(2);
        m_targetNormal = state.Field<Vector3>(4);
        m_OffSetRotation = state.Field(8, SmallRotation, initial: Quaternion.Identity);
        m_OffSetPosition = state.Field<Vector3>(0x10);
        CallRpcOnStickOn = ToEveryone<Action<SceneObject?>>(0x5E1C0A21, RpcOnStickOn);
    }

    /// <summary>Raised on the server and on each client with the object to which the mine is attached.</summary>
    public event Action<SceneObject?>? onStickOn;

    /// <summary>The speed of the mine in metres per second.</summary>
    public float m_magneticForce { get; set; } = 4;

    /// <summary>The trigger within which the mine finds its targets.</summary>
    public SphereCollider? m_DetectCollider { get; set; }

    /// <summary>The solid collider of the mine.</summary>
    public BoxCollider? m_MineCollider { get; set; }

    /// <summary>The layers of the mine's targets.</summary>
    public int m_MaskLayer { get; set; }

    public AudioSource? m_Audio { get; set; }

    public AudioClip? audioOnStick { get; set; }

    /// <summary>
    /// False while the mine neither searches for a target nor follows one. The value isn't sent to clients.
    /// </summary>
    public bool active { get; set; }

    public float RangeView
    {
        get;
        set
        {
            field = value;
            Resize();
        }
    }

    public float addOnRangeView
    {
        get;
        set
        {
            field = value;
            Resize();
        }
    }

    /// <summary>Releases the target and resets the mine.</summary>
    public void SetDefaults()
    {
        active = false;
        m_Transform?.Enabled = true;
        m_MineCollider?.IsTrigger = false;
        m_magnetismStickOn.Value = false;
        m_minorDistance = 0;
        m_Target.Value = null;
        m_targetNormal.Value = Vector3.Zero;
        m_Groud = null;
        m_OffSetRotation.Value = Quaternion.Identity;
        m_OffSetPosition.Value = Vector3.Zero;
    }

    protected override void OnCreated()
    {
        m_Rigidbody = Object.Require<Body>();
        m_Transform = Object.Get<KvoNetworkTransform>();
        m_Explosion = Object.Get<Explosion>();
        onStickOn += _ => Settle();
    }

    protected override void OnEnabled() => SetDefaults();

    protected override void OnClientStart()
    {
        base.OnClientStart();
        if (NetServer.IsActive)
            return;
        m_Rigidbody.IsKinematic = true;
        m_MineCollider?.Enabled = false;
    }

    private static bool IsMetal(SceneObject what) => what.Get<RegMaterialEfect>() is { material: MaterialEfect.Metal };

    private void Resize() => m_DetectCollider?.Radius = RangeView * (1 + addOnRangeView);

    private void RpcOnStickOn(SceneObject? pTarget) => onStickOn?.Invoke(pTarget);

    /// <summary>
    /// Plays the sound of the contact, and stops sending the mine's pose, because each client now calculates it from that of the
    /// target.
    /// </summary>
    private void Settle()
    {
        m_Transform?.Enabled = false;
        if (m_Audio is null)
            return;
        m_Audio.Loop = false;
        m_Audio.Clip = audioOnStick;
        m_Audio.Play();
    }
}
