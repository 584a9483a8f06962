using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Mines;

/// <summary>
/// Arms a mine when its owner has left it, and shows its state with lights and sounds. The server decides when the mine is armed.
/// A mine without an owner, such as one that the map places, is armed from the start. On a magnetic mine, add this component
/// after the <see cref="MagneticForce"/>: that one makes the mine's collider solid when it is enabled, and this one then makes it
/// a trigger.
/// </summary>
public sealed partial class MineActivation : KvoNetworkBehaviour, IRangeView, ITouchEnded
{
    /// <summary>Seconds after the owner has left the mine until the mine reacts to vehicles.</summary>
    private const float k_Delay = 0.2f;

    /// <summary>All mines on the map, including those that exploded in the last seconds.</summary>
    public static readonly List<MineActivation> s_List = [];

    private readonly Synced<bool> m_MineActivation;
    private MagneticForce? m_magneticForce;
    private Body? m_Rigidbody;
    private BoxCollider? m_BoxCollider;
    private int? m_LayerMaskBk;

    public MineActivation() => m_MineActivation = NewState().Field<bool>(1, changed: Activate);

    /// <summary>Raised on the server and on each client when the mine is armed.</summary>
    public event Action? onActivateDetect;

    public Explosion m_Explosion { get; set; } = null!;

    /// <summary>The zone in which an armed mine notices vehicles and soldiers.</summary>
    public SphereCollider? m_SphereCollider { get; set; }

    public MeshRenderer? m_MineLight { get; set; }

    /// <summary>The material of the light after the mine was armed.</summary>
    public Material? m_IdleLight { get; set; }

    /// <summary>The material of the light during the countdown to the explosion.</summary>
    public Material? m_ActivedLight { get; set; }

    public Animator? m_animator { get; set; }

    /// <summary>Seconds from the contact of a magnetic mine with its target to the explosion.</summary>
    public float m_stickOnDelayExplosion { get; set; } = 3;

    public bool mineActivation { get => m_MineActivation; set => m_MineActivation.Change(value); }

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

    private bool IsLit => m_MineLight is { Object.Active: true };

    public void OnTouchEnded(Touch touch)
    {
        // A tank that backs over the mine's body and stays beside it hasn't left the mine yet.
        if (!isServer || mineActivation || IsLit || (m_SphereCollider is { } zone && touch.Own != zone))
            return;
        // The vehicle's first collider is that of its hull. The turret's may leave the mine a moment later.
        var root = touch.Other.Entity;
        if (root == m_Explosion.owner && touch.Other == root.GetInTree<Collider>(includeInactive: true))
            mineActivation = true;
    }

    protected override void OnCreated()
    {
        m_magneticForce = Object.Get<MagneticForce>();
        m_Rigidbody = Object.Get<Body>();
        m_BoxCollider = Object.Get<BoxCollider>();
        if (m_magneticForce is null)
            return;
        m_magneticForce.onStickOn += StickOn;
        onActivateDetect += ReleaseMagnet;
        activetionSoundDelay = (m_magneticForce.audioOnStick?.Length ?? 0) + 0.5f;
    }

    protected override void OnEnabled()
    {
        s_List.Add(this);
        m_Rigidbody?.IsKinematic = true;
        m_BoxCollider?.IsTrigger = true;
        m_Explosion.onExplosion += GoOut;
        m_Explosion.onStartDelayExplosion += CountDown;
        ShowLight(false);
        // The owner is only known at the end of the frame, and a vehicle may touch the mine before that.
        SleepZone();
        ExecuteForEndOfFrame(() =>
        {
            if (m_Explosion.owner.IsAlive())
                return;
            WakeZone();
            Detect();
        });
    }

    protected override void OnDisabled()
    {
        s_List.Remove(this);
        m_Explosion.onExplosion -= GoOut;
        m_Explosion.onStartDelayExplosion -= CountDown;
        LetGo();
        m_Fade?.Finish();
        WakeZone();
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        Activate(m_MineActivation);
    }

    private void Activate(bool pActive)
    {
        m_MineActivation.Value = pActive;
        if (!pActive)
            return;
        Detect();
        ExecuteAfterTime(k_Delay, WakeZone);
    }

    private void Detect()
    {
        if (m_IdleLight is not null)
        {
            ShowLight(true, m_IdleLight);
            m_Explosion.StartTimeActivation();
            Animate();
        }
        onActivateDetect?.Invoke();
    }

    private void SleepZone()
    {
        m_Explosion.isHarmless = true;
        m_LayerMaskBk = null;
        foreach (ref var area in m_Explosion.detectAreas.AsSpan())
        {
            if (area.m_Collider != m_SphereCollider)
                continue;
            m_LayerMaskBk = area.m_MaskLayer;
            area.m_MaskLayer = 0;
        }
    }

    private void WakeZone()
    {
        m_Explosion.isHarmless = false;
        if (m_LayerMaskBk is not { } mask)
            return;
        m_LayerMaskBk = null;
        foreach (ref var area in m_Explosion.detectAreas.AsSpan())
        {
            if (area.m_Collider == m_SphereCollider)
                area.m_MaskLayer = mask;
        }
    }

    private void Resize() => m_SphereCollider?.Radius = RangeView * (1 + addOnRangeView);
}
