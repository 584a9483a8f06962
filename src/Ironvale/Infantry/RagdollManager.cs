using Ironvale.Combat.Damage;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>
/// Lets a soldier's body fall with physics, and makes it stand up again. The server decides; a client may let a soldier fall a
/// moment before the server says so.
/// </summary>
[ActsUnseen]
public sealed partial class RagdollManager : KvoNetworkBehaviour, IAffectedExplosion
{
    /// <summary>The share of an explosion's force that acts on each part of the body.</summary>
    private const float k_ShareOfExplosion = 0.025f;

    /// <summary>Impulse in kg·m/s from which on an explosion knocks over a living soldier.</summary>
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

    /// <summary>Raised when the soldier stands again after getting up.</summary>
    public event Action? OnRagdollEnd;

    public event Action<RagdollState>? OnChangeRagDollState;

    public enum RagdollState
    {
        animated = 0,
        ragdolled = 1,

        /// <summary>The body changes from its lying pose to the animation of getting up.</summary>
        blendToAnim = 2,

        /// <summary>The animation of getting up plays.</summary>
        waintEndAnimated = 3,
    }

    /// <summary>Asked before the soldier gets up; false prevents it.</summary>
    public Func<bool>? CanExitRagdollState { get; set; }

    public RagdollState state { get; private set; }

    /// <summary>
    /// Where the soldier is seen. While the body falls or lies, the soldier's own position is the place where it last stood.
    /// </summary>
    public Vector3 BodyPosition => state == RagdollState.ragdolled && m_RagdolledHip is { } hip ? hip.Position : Position;

    /// <summary>Connects the soldier's new model, which must be standing.</summary>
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

    /// <summary>Disconnects the soldier's model, so that another soldier can use it.</summary>
    public void Release()
    {
        StopAllRoutines();
        if (m_Animator.Alive() is { } body)
        {
            // A fall switches the animator off, but the next soldier that uses the model needs it.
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

    /// <summary>Lets the soldier fall.</summary>
    /// <param name="pResetRagdoll">Whether the soldier gets up again.</param>
    /// <param name="pMaxTimeEfet">Seconds after which it gets up.</param>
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

    /// <summary>Lets the soldier fall and pushes its body.</summary>
    /// <param name="pForce">An impulse in kg·m/s for each part of the body.</param>
    /// <param name="pResetRagdoll">Whether the soldier gets up again, which it does as soon as the body lies still.</param>
    /// <param name="pMaxTimeEfet">Seconds after which it gets up at the latest.</param>
    public void AddForce(Vector3 pForce, bool pResetRagdoll, float pMaxTimeEfet)
    {
        m_AutoReset = pResetRagdoll;
        RagdollCharacter(pResetRagdoll, pMaxTimeEfet);
        m_Force = pForce;
    }

    /// <summary>Lets an explosion throw the soldier. A living soldier stays on its feet if the explosion is weak.</summary>
    public void AddExplosionForce(float pForce, Vector3 pPosition, float pRadius)
    {
        if (!HasAuthority)
            return;
        var isAlive = Object.Get<IHealth>()?.IsDeath() == false;
        if (!isAlive || pForce >= k_KnocksOver)
            AddExplosionForce(pForce, pPosition, pRadius, isAlive, RandomSource.Shared.Between(3, 8));
    }

    /// <summary>Lets the soldier fall and throws its body away from an explosion.</summary>
    /// <param name="pExplosionForce">
    /// The explosion's impulse in kg·m/s at its centre; it falls to 0 at the radius. Each part of the body gets a small share.
    /// </param>
    /// <param name="pPosition">The centre of the explosion.</param>
    /// <param name="pRadius">The radius in metres.</param>
    /// <param name="pResetRagdoll">Whether the soldier gets up again.</param>
    /// <param name="pMaxTimeEfet">Seconds after which it gets up at the latest.</param>
    public void AddExplosionForce(
        float pExplosionForce, Vector3 pPosition, float pRadius, bool pResetRagdoll, float pMaxTimeEfet)
    {
        m_AutoReset = pResetRagdoll;
        RagdollCharacter(pResetRagdoll, pMaxTimeEfet);
        m_ExplosionForce = pExplosionForce * k_ShareOfExplosion;
        m_Position = pPosition;
        m_ExplosionRadius = pRadius;
    }

    /// <summary>Ends the fall immediately: the soldier stands, without the animation of getting up.</summary>
    public void CancelRagdool()
    {
        var wasStanding = state == RagdollState.animated;
        StopAllRoutines();
        Gather();
        m_Animator.Alive()?.Enabled = true;
        if (!wasStanding)
            Change(RagdollState.animated);
    }

    /// <summary>Puts each bone back to its place on its parent bone. Falls and received poses can shift it.</summary>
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
    /// Stops the free movement of the body's parts. The bones are put in place first, because the physics engine measures the
    /// size of the whole figure when its parts stop moving freely.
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
        // Soldiers that no camera shows are posed rarely. While the soldier gets up, the server needs every pose.
        m_Animator.Alive()?.IsAlwaysPosed = pState is RagdollState.blendToAnim or RagdollState.waintEndAnimated;
        OnChangeRagDollState?.Invoke(pState);
    }
}
