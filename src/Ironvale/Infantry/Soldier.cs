using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>
/// A soldier on foot. On the server a behaviour tree and a navigation agent move it; clients show what they are sent. Its visible
/// body is a separate model with its own skeleton.
/// </summary>
public sealed partial class Soldier : RenderBase, ISpeed, ICelebration, IHandleKiller, IAreaBound
{
    private const byte k_AnyPersonality = 255;

    internal static readonly Wait k_WaitTenth = Wait.Seconds(0.1);
    internal static readonly Wait k_WaitThird = Wait.Seconds(0.3);
    internal static readonly Wait k_WaitHalf = Wait.Seconds(0.5);
    internal static readonly Wait k_WaitOne = Wait.Seconds(1);
    internal static readonly Wait k_WaitTwo = Wait.Seconds(2);

    private readonly Synced<byte> m_SoldierIndexModel;
    private readonly Synced<byte> m_SoldierPersonality;
    private readonly Synced<Vector3> m_targetLook;
    private readonly Synced<bool> m_inRagdoll;
    private readonly Synced<bool> m_Active;

    private readonly SoldierAnimation m_Anime;
    private readonly SoldierWeapons m_Weaponry;

    private KvoNetworkTransformChild[] m_NetworkTransformChilds = [];
    private BehaviourTree m_BehaviorTree = null!;
    private ImpactDamage m_ImpactDamage = null!;
    private Routine? m_GroundCheck;

    public Soldier()
    {
        m_Fall = new Forecast(this);
        var state = NewStateAfterZero();
        var weapon = state.Field(0x2, Wire.EnumByte<Weapon>());
        m_SoldierIndexModel = state.Field(0x4, Wire.Byte);
        var weaponId = state.Field(0x8, Wire.Packed);
        m_SoldierPersonality = state.Field(0x10, Wire.Byte, SetSoldierPersonality, k_AnyPersonality);
        m_Anime = new SoldierAnimation(state);
        m_Weaponry = new SoldierWeapons(this, m_Anime, weapon, weaponId);
        m_targetLook = state.Field<Vector3>(0x1000);
        var flags = state.Flags();
        m_inRagdoll = flags.Flag(0x2000, HearOfRagdoll);
        m_Active = flags.Flag(0x4000, SetActiveOnClient, initial: true);
        m_Anime.AddFlags(flags);
        CallRpcPlaySoundStandUp = ToClients<Action<byte>>(0x74C9BEEE, RpcPlaySoundStandUp, channel: 1);
        CallRpcPlayAudioGoGo = ToClients(0x498D1A7A, RpcPlayAudioGoGo, channel: 1);
        CallRpcPlayAudioCelebration = ToClients(0x36907D20, RpcPlayAudioCelebration, channel: 1);
    }

    /// <summary>What the soldier does while it doesn't fight.</summary>
    public enum SoldierState
    {
        Patrol,

        /// <summary>The soldier stays at its place.</summary>
        Hold,
    }

    /// <summary>All soldiers of this process, including those that wait in their pool to be used again.</summary>
    public static SoldierList s_Soldiers { get; } = [];

    /// <summary>The parent of the places for weapons, which follows the right hand.</summary>
    public SceneObject? m_WeaponDefRoot { get; set; }

    public AudioSource? m_AudioSourceVoice { get; set; }

    /// <summary>Metres that the soldier sees on patrol, and after it was hurt or alerted.</summary>
    public float m_ViewDistance { get; set; } = 40;

    /// <summary>Metres that a soldier that holds its place sees until it is hurt or alerted.</summary>
    public float m_ViewDistanceIfIdle { get; set; } = 10;

    public HealthAnime health { get; private set; } = null!;

    public AutoFire autoFire { get; private set; } = null!;

    public RagdollManager ragdollManager { get; private set; } = null!;

    public NavigationAgent m_NavMeshAgent { get; private set; } = null!;

    /// <summary>Soldiers with the same number alert each other; 0 for no group.</summary>
    public int group { get; set; }

    /// <summary>Activates or deactivates the soldier on the server and on all clients.</summary>
    public void ActivateSoldier(bool pActive) => m_Active.Change(pActive);

    protected override float SendInterval => 0.2f;

    public override void resetInstance()
    {
        try
        {
            LeaveAll();
            base.resetInstance();
            SetNetworkTransformChild(false);
            m_Weaponry.DropWeapon();
            m_Animator.Alive()?.Enabled = true;
            UnspawnRender();
            health.takeDamageAudio = [];
            m_destroying = true;
            ForgetAll();
        }
        finally
        {
            GiveMindBack();
            m_destroying = false;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        health = Object.Require<HealthAnime>();
        autoFire = Object.Require<AutoFire>();
        ragdollManager = Object.Require<RagdollManager>();
        m_NavMeshAgent = Object.Require<NavigationAgent>();
        m_BehaviorTree = Object.Require<BehaviourTree>();
        m_ImpactDamage = Object.Require<ImpactDamage>();
        m_NetworkTransformChilds = [.. Object.GetAll<KvoNetworkTransformChild>()];
        SetNetworkTransformChild(false);

        s_Soldiers.Add(this);
        GameManager.s_EntityGame.Add(Object);
        health.onDeath += OnDeath;
        health.addCameraControlTargets();
        m_ImpactDamage.OnTakenDamage += OnTakenImpactDamage;
        m_ImpactDamage.OnPreTakenDamage += OnPreTakenImpactDamage;
        ragdollManager.OnRagdollStart += OnRagdollStart;
        ragdollManager.OnRagdollEnd += OnRagdollEnd;
        ragdollManager.CanExitRagdollState = () => !health.IsDeath();
        onUnspawRender += OnReleaseRender;
        m_BehaviorTree.Listen("OnArriver", Arrive);

        m_SoldierIndexModelInitial = m_SoldierIndexModel;
        m_CurrentSoldierIndexModel = m_SoldierIndexModel;
        m_LastPosition = Position;
        SetLayer();
    }

    protected override void OnEnabled()
    {
        m_LastPosition = Position;
        if (!HasAuthority)
            return;
        WatchGround();
        m_BehaviorTree.Start();
        SetBehaviorParam();
    }

    protected override void OnDisabled()
    {
        m_Weaponry.CancelShot();
        m_GroundCheck = null;
    }

    protected override void OnServerStart()
    {
        base.OnServerStart();
        SetNetworkTransformChild(false);
        if (!HasAuthority)
            return;
        m_Weaponry.Begin(isServer: true);
        m_inRagdoll.Value = false;
        m_NavMeshAgent.Enabled = true;
        m_BehaviorTree.Start();
        SetBehaviorParam();
        WatchGround();
    }

    protected override void OnClientStart()
    {
        base.OnClientStart();
        if (!HasAuthority)
            m_Weaponry.Begin(isServer: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_Soldiers.Remove(this);
        s_listGoGo.Remove(group);
        GameManager.s_EntityGame.Remove(Object);
    }

    private void SetActiveOnClient(bool pActive)
    {
        m_Active.Value = pActive;
        Object.Active = pActive;
    }

    private void WatchGround()
    {
        if (m_GroundCheck is null)
            m_GroundCheck = StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(2), () => ContinuousGroundCheck(0.3f)));
    }

    /// <summary>Resets the soldier's state for its next use from the pool.</summary>
    private void ForgetAll()
    {
        s_listGoGo.Remove(group);
        group = 0;
        m_SoldierInit = false;
        m_Weaponry.Forget();
        m_SoldierIndexModel.Value = m_SoldierIndexModelInitial;
        m_CurrentSoldierIndexModel = m_SoldierIndexModelInitial;
        m_inRagdoll.Value = false;
        m_targetLook.Value = default;
        m_Active.SetQuietly(true);
        m_SoldierPersonality.Value = k_AnyPersonality;
        m_Anime.Forget();
        m_InicialAnimation = 0;
        m_soldierState = SoldierState.Patrol;
        m_patrolPoints = null;
        m_maxBound = default;
        soldierDefinition = SoldierDefinition.Empty;
        m_SoldierSounds = SoldierSoundsDefinition.Empty;
    }

    /// <summary>Ends all activities: manning a gun, blows, celebrations and walks.</summary>
    private void LeaveAll()
    {
        CancelAttachedWeapon();
        CancelCelebration();
        m_Weaponry.CancelShot();
        m_intAttack = false;
        m_PauseBehaviorForGoPosition = false;
        onArriver = null;
        m_Weaponry.ForgetPistol();
        StopAllRoutines();
        m_GroundCheck = null;
    }

    private void SetNetworkTransformChild(bool pActive)
    {
        foreach (var bone in m_NetworkTransformChilds)
            bone.Enabled = pActive;
        if (pActive && HasAuthority)
            StartRoutine(ResendRoot());
    }

    /// <summary>Sends the root's pose several times during a fall, which can carry the body away from the root.</summary>
    private IEnumerator<Wait?> ResendRoot()
    {
        for (var i = 0; i < 5 && m_inRagdoll; i++)
        {
            yield return Wait.Seconds(0.5);
            Object.Require<KvoNetworkTransform>().MarkDirty(1);
        }
    }
}
