using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// A helicopter: one that attacks, one that brings soldiers, or a player's drone. On the server a behaviour tree moves it along
/// the navigation mesh, high above the ground. Take-off and landing have their own code.
/// </summary>
public sealed partial class Heli : OwnedRenderBase, IExtractPoint, ISpeed, IOrderReplace
{
    private readonly Synced<float> m_RotorPower;
    private readonly Synced<float> m_FlayHeight;
    private NavigationAgent m_NavMeshAgent = null!;
    private AutoFire? m_AutoFire;
    private Health m_health = null!;
    private Action? onArriver;

    public Heli()
    {
        var state = NewStateAfterZero();
        m_RotorPower = state.Field(2, NetworkUtil.Half, initial: 1f);
        m_FlayHeight = state.Field(4, NetworkUtil.Half);
        m_LeaderId = state.Field<uint>(8, changed: SetLeaderId);
    }

    public HeliType m_HeliType { get; set; }

    /// <summary>The speed of the rotors, from 0 to 1.</summary>
    public float RotorPower { get => m_RotorPower; set => m_RotorPower.Value = value; }

    /// <summary>
    /// The flying height in metres above the ground. From the start of a landing, it is the world height at which the landing
    /// began.
    /// </summary>
    public float flayHeight { get => m_FlayHeight; set => m_FlayHeight.Value = value; }

    public Shooting? m_Missele { get; set; }

    public Shooting? m_Dot30MachineGun { get; set; }

    /// <summary>The places where carried soldiers get out.</summary>
    public List<SceneObject> m_ExtratPoints { get; set; } = [];

    /// <summary>The parent of the points between which the helicopter patrols; null for none.</summary>
    public SceneObject? m_WayPoints { get; set; }

    /// <summary>Whether the behaviour tree starts by itself on the server.</summary>
    public bool autoStartBehaviorTree
    {
        get;
        set
        {
            field = value;
            EnableBehariorTree();
        }
    }

    public float orderRemove => m_health.currentHealth;

    protected override Synced<uint> m_LeaderId { get; }

    public List<SceneObject> GetExtratPoints() => m_ExtratPoints;

    public void EnableBehariorTree()
    {
        if (autoStartBehaviorTree && isServer && behaviorTree is { Status: not TreeStatus.Running } tree)
            tree.Start();
    }

    public override void SetLeader(SceneObject? leader)
    {
        if (!Only.OnServer())
            return;
        base.SetLeader(leader);
        ArtefactLibrary.CheckCountInstance(leader);
    }

    /// <summary>On the server: sends the helicopter to a place. A fixed name that nothing uses.</summary>
    /// <param name="pPosition">A point on the ground.</param>
    /// <param name="pUsingTree">Whether the behaviour tree leads the helicopter there. Otherwise the tree is paused.</param>
    /// <param name="pOnArriver">Called once when the behaviour tree reports the arrival.</param>
    public void Go(Vector3 pPosition, bool pUsingTree, Action? pOnArriver = null)
    {
        if (!Only.OnServer())
            return;
        onArriver = pOnArriver;
        if (pUsingTree)
        {
            behaviorTree?.Start();
            behaviorTree?.Set(GameConsts.c_Behavior_GoPoint, pPosition);
            return;
        }
        behaviorTree?.Pause();
        m_NavMeshAgent.IsStopped = false;
        m_NavMeshAgent.Destination = pPosition;
    }

    public void SelectMissele() => m_AutoFire?.SetShooting(m_Missele);

    public void SelectDot30() => m_AutoFire?.SetShooting(m_Dot30MachineGun);

    protected override void OnCreated()
    {
        base.OnCreated();
        GameManager.s_Vehicles.Add(Object);
        GameManager.s_EntityGame.Add(Object);
        m_health = Object.Require<Health>();
        m_health.onDeath += OnDeath;
        m_health.addCameraControlTargets();
        m_AutoFire = Object.Get<AutoFire>();
        m_NavMeshAgent = Object.Require<NavigationAgent>();
        m_NavMeshAgent.Enabled = false;
        m_RadiosNavMeshAgent = m_NavMeshAgent.Radius;
        m_HeightNavMeshAgent = m_NavMeshAgent.Height;
        TakeSpeeds();
    }

    protected override void OnFirstFrame()
    {
        m_InitialVolume = m_audioSource?.Volume ?? 0;
        if (m_WayPoints is not null)
            behaviorTree?.Offer(GameConsts.c_Behavior_WayPoints, m_WayPoints.Children.ToList());
    }

    protected override void OnEnabled()
    {
        m_InUpDown = m_HasLanded = false;
        m_LastPosition = Position;
        m_CurrentSpeed = Vector3.Zero;
        behaviorTree?.Listen("OnArriver", Arrive);
        m_audioSource?.Play();
        StartRoutine(Fly());
        EnableBehariorTree();
    }

    protected override void OnDisabled()
    {
        behaviorTree?.Unlisten("OnArriver", Arrive);
        StopDust();
        m_NavMeshAgent.Enabled = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.s_Vehicles.Remove(Object);
        GameManager.s_EntityGame.Remove(Object);
    }

    protected override void OnAuthorityGained() => EnableBehariorTree();

    private void Arrive()
    {
        var then = onArriver;
        onArriver = null;
        then?.Invoke();
    }
}
