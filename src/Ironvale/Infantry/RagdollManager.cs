using Ironvale.Combat.Damage;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>
/// Lets a soldier's body fall as it is pushed, and brings it back onto its feet. What counts happens on the server; a client may
/// let somebody fall ahead of it.
/// </summary>
public sealed partial class RagdollManager : KvoNetworkBehaviour, IAffectedExplosion
{
    /// <summary>What the force of an explosion does to each part of a body.</summary>
    private const float k_ShareOfExplosion = 0.025f;

    /// <summary>Impulse in kg·m/s from which on an explosion throws him over while he lives: a step back for a man.</summary>
    private const float k_KnocksOver = 100;

    private readonly List<Collider> m_Colliders = [];
    private readonly List<Body> m_Rigidbodys = [];
    private readonly List<BodyPart> m_bodyParts = [];
    private readonly Action<Vector3, Quaternion, Vector3, Quaternion> CallRpcSyncPosition;
    private Collider? m_CollidersSelf;
    private Animator? m_Animator;
    private SceneObject? m_RagdolledHip;
    private bool m_AutoReset;
    private float m_ExplosionForce;
    private Vector3 m_Position;
    private float m_ExplosionRadius;
    private Vector3 m_Force;

    public RagdollManager() => CallRpcSyncPosition =
        ToClients<Action<Vector3, Quaternion, Vector3, Quaternion>>(0x27D99704, RpcSyncPosition, channel: 3);

    public event Action? OnRagdollStart;

    /// <summary>He stands again, after having got up by himself.</summary>
    public event Action? OnRagdollEnd;

    public event Action<RagdollState>? OnChangeRagDollState;

    public enum RagdollState
    {
        animated = 0,
        ragdolled = 1,

        /// <summary>His body flows from how it lay into the movement of getting up.</summary>
        blendToAnim = 2,

        /// <summary>He is getting up.</summary>
        waintEndAnimated = 3,
    }

    /// <summary>Asked before he gets up.</summary>
    [NotAuthored] public Func<bool>? CanExitRagdollState { get; set; }

    public RagdollState state { get; private set; }

    /// <summary>Takes over another body, standing.</summary>
    public void ConfigureRagDoll(Animator pAnimator)
    {
        Release();
        var ragdoll = Layers.Number(GameConsts.RagdollLayer);
        m_Animator = pAnimator;
        m_RagdolledHip = pAnimator.Bone(BoneRole.Hips);
        pAnimator.Object.GetAllInTree(m_Rigidbodys);
        m_Rigidbodys.RemoveAll(body => body.Object.Layer != ragdoll);
        pAnimator.Object.GetAllInTree(m_Colliders, includeInactive: true);
        m_Colliders.RemoveAll(part => part.Object.Layer != ragdoll);
        foreach (var body in m_Rigidbodys)
            m_bodyParts.Add(new BodyPart(body.Object));
        SetLoose(false);
        foreach (var part in m_Colliders)
        {
            part.Enabled = true;
            if (m_CollidersSelf is { } own)
                part.Ignore(own);
        }
    }

    /// <summary>Lets go of the body, as a pool wants it back.</summary>
    public void Release()
    {
        StopAllRoutines();
        if (m_Animator.Alive() is { } body)
        {
            // Whoever gets it next has to walk with it.
            body.Enabled = true;
            Gather();
            foreach (var part in m_Colliders)
            {
                if (m_CollidersSelf is { } own)
                    part.Ignore(own, ignore: false);
            }
        }
        m_Rigidbodys.Clear();
        m_Colliders.Clear();
        m_bodyParts.Clear();
        m_Animator = null;
        m_RagdolledHip = null;
        m_AutoReset = false;
        m_Force = Vector3.Zero;
        m_ExplosionForce = 0;
        state = RagdollState.animated;
    }

    /// <summary>Lets him fall.</summary>
    /// <param name="pResetRagdoll">Whether he gets up again.</param>
    /// <param name="pMaxTimeEfet">After so many seconds.</param>
    public void RagdollCharacter(bool pResetRagdoll, float pMaxTimeEfet)
    {
        if (m_Animator.Alive() is not { } body)
            return;
        StopAllRoutines();
        if (state != RagdollState.ragdolled)
        {
            body.Enabled = false;
            GameConstsAnime.PlayDefaults(body);
            body.Set(GameConstsAnime.c_GetUpFromBelly, false);
            body.Set(GameConstsAnime.c_GetUpFromBack, false);
            SetLoose(true);
            m_FallingSince = Clock.GameTime;
            Change(RagdollState.ragdolled);
            OnRagdollStart?.Invoke();
        }
        if (pResetRagdoll)
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(pMaxTimeEfet), GetUp));
    }

    /// <summary>Lets him fall, and pushes him.</summary>
    /// <param name="pForce">An impulse in kg·m/s for each part of his body.</param>
    /// <param name="pResetRagdoll">Whether he gets up again, perhaps as soon as he lies still.</param>
    /// <param name="pMaxTimeEfet">After so many seconds at the latest.</param>
    public void AddForce(Vector3 pForce, bool pResetRagdoll, float pMaxTimeEfet)
    {
        m_AutoReset = pResetRagdoll;
        RagdollCharacter(pResetRagdoll, pMaxTimeEfet);
        m_Force = pForce;
    }

    /// <summary>A bullet hurts a man, but doesn't throw him over.</summary>
    public void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius)
    {
        if (!HasAuthority)
            return;
        var isAlive = Object.Get<IHealth>()?.IsDeath() == false;
        if (!isAlive || pForce >= k_KnocksOver)
            AddExplosionForce(pForce, pPosition, pRadius, isAlive, RandomSource.Shared.Between(3, 8));
    }

    /// <summary>Lets him fall, and throws him about.</summary>
    /// <param name="pExplosionForce">An impulse in kg·m/s at the centre, nothing at the radius.</param>
    /// <param name="pPosition">The centre.</param>
    /// <param name="pRadius">Metres.</param>
    /// <param name="pResetRagdoll">Whether the soldier gets up again.</param>
    /// <param name="pMaxTimeEfet">After so many seconds at the latest.</param>
    public void AddExplosionForce(
        float pExplosionForce, Vector3 pPosition, float pRadius, bool pResetRagdoll, float pMaxTimeEfet)
    {
        m_AutoReset = pResetRagdoll;
        RagdollCharacter(pResetRagdoll, pMaxTimeEfet);
        m_ExplosionForce = pExplosionForce * k_ShareOfExplosion;
        m_Position = pPosition;
        m_ExplosionRadius = pRadius;
    }

    /// <summary>He stands at once, as if nothing had happened.</summary>
    public void CancelRagdool()
    {
        var wasStanding = state == RagdollState.animated;
        StopAllRoutines();
        Gather();
        m_Animator.Alive()?.Enabled = true;
        if (!wasStanding)
            Change(RagdollState.animated);
    }

    /// <summary>Puts the bones back to where they belong on each other, which falls and the network don't keep.</summary>
    public void StraightenBones()
    {
        foreach (var part in m_bodyParts)
            part.Straighten();
    }

    protected override void OnCreated() => m_CollidersSelf = Object.Get<Collider>();

    protected override void OnEnabled()
    {
        if (state == RagdollState.ragdolled)
            CancelRagdool();
    }

    protected override void OnPhysicsStep()
    {
        if (m_ExplosionForce != 0)
        {
            foreach (var body in m_Rigidbodys)
                body.Blast(m_ExplosionForce, m_Position, m_ExplosionRadius);
            m_ExplosionForce = 0;
        }
        if (m_Force != Vector3.Zero)
        {
            foreach (var body in m_Rigidbodys)
                body.Push(m_Force);
            m_Force = Vector3.Zero;
        }
    }

    /// <summary>
    /// Makes one figure of the loose parts again. First they come together, because the physics measures how far its limbs reach.
    /// </summary>
    private void Gather()
    {
        StraightenBones();
        SetLoose(false);
    }

    private void SetLoose(bool pLoose)
    {
        foreach (var body in m_Rigidbodys)
            body.IsKinematic = !pLoose;
        foreach (var part in m_Colliders)
            part.IsTrigger = !pLoose;
    }

    private void Change(RagdollState pState)
    {
        state = pState;
        // Getting up must be seen on the server too, which otherwise moves bones only now and then.
        m_Animator.Alive()?.IsAlwaysPosed = pState is RagdollState.blendToAnim or RagdollState.waintEndAnimated;
        OnChangeRagDollState?.Invoke(pState);
    }
}
