using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;

namespace Ironvale.Infantry;

/// <summary>Lets a fallen soldier get up where it lies, at the same place on the server and on all clients.</summary>
public sealed partial class RagdollManager
{
    /// <summary>Seconds in which the body changes from its lying pose to the animation of getting up.</summary>
    private const float m_ragdollToMecanimBlendTime = 0.5f;

    /// <summary>Seconds at the beginning of getting up in which the soldier's root is moved below the body.</summary>
    private const float m_MecanimToGetUpTransitionTime = 0.05f;

    /// <summary>Seconds between two checks whether the body has sunk into the ground.</summary>
    private const float k_UpdateFixedTime = 0.25f;

    /// <summary>
    /// When the soldier gets up, the ground is searched from k_Sunk metres above the hip, k_Sky metres down. A body that has sunk
    /// is lifted by at most about k_Sky metres.
    /// </summary>
    private const float k_Sunk = 1;
    private const float k_Sky = 30;

    /// <summary>Seconds from the beginning of a fall in which the body isn't stopped, even if it hardly moves.</summary>
    private const float k_ShortestFall = 1;

    /// <summary>
    /// The body counts as still when the average of its parts' squared speeds, weighted by mass, is below this.
    /// </summary>
    private const float k_SqrSlow = 0.35f * 0.35f;

    private double m_FallingSince;
    private double m_RagdollingEndTime;
    private double m_lastTimeUpdateFixed;
    private bool m_IsTold;
    private Vector3 m_RagdolledHipPosition;
    private Vector3 m_RagdolledHeadPosition;
    private Vector3 m_RagdolledFeetPosition;

    protected override void OnFrame()
    {
        if (state != RagdollState.ragdolled)
            return;
        if (m_Rigidbodys.TrueForAll(static body => body.IsAsleep))
        {
            if (m_AutoReset)
                GetUp();
            return;
        }
        if (Clock.HasPassed(m_lastTimeUpdateFixed, k_UpdateFixedTime))
            RaiseFromGround();
        ComeToRest();
    }

    /// <summary>
    /// Stops a body that hardly moves. Its last small movements can't be seen, but take as much computing time as a fall.
    /// </summary>
    private void ComeToRest()
    {
        if (!Clock.HasPassed(m_FallingSince, k_ShortestFall))
            return;
        var mass = 0f;
        var energy = 0f;
        foreach (var body in m_Rigidbodys)
        {
            mass += body.Mass;
            energy += body.Mass * body.Velocity.LengthSquared();
        }
        if (energy > mass * k_SqrSlow)
            return;
        foreach (var body in m_Rigidbodys)
            body.Sleep();
    }

    protected override void OnLateFrame()
    {
        if (state != RagdollState.blendToAnim || m_Animator is not { } body || m_RagdolledHip is not { } hip)
            return;
        var passed = (float)(Clock.GameTime - m_RagdollingEndTime);
        if (passed <= m_MecanimToGetUpTransitionTime)
            StandWhereHeLay(body, hip);
        var share = Math.Clamp(1 - (passed - m_MecanimToGetUpTransitionTime) / m_ragdollToMecanimBlendTime, 0, 1);
        foreach (var part in m_bodyParts)
            part.Blend(share, withPosition: part == m_bodyParts[0]);
        if (!m_IsTold && HasAuthority)
        {
            m_IsTold = true;
            CallRpcSyncPosition(Position, Rotation, hip.Position, hip.Rotation);
        }
        if (share > 0)
            return;
        Change(RagdollState.waintEndAnimated);
        StartRoutine(CoroutineUtil.CoExecuteAction(
            Wait.Seconds(body.StateOn(GameConstsAnime.c_LayerGetuP).Length - passed), EndGetUp));
    }

    private static Vector3 FeetOf(Animator pBody) =>
        ((pBody.Bone(BoneRole.LeftToes) ?? pBody.Bone(BoneRole.LeftFoot))!.Position
            + (pBody.Bone(BoneRole.RightToes) ?? pBody.Bone(BoneRole.RightFoot))!.Position) / 2;

    private void GetUp()
    {
        if (state != RagdollState.ragdolled || CanExitRagdollState?.Invoke() == false
            || m_Animator.Alive() is not { } body || m_RagdolledHip is not { } hip)
            return;
        StopAllRoutines();
        m_AutoReset = false;
        foreach (var part in m_bodyParts)
            part.Store();
        m_RagdolledFeetPosition = FeetOf(body);
        m_RagdolledHeadPosition = body.Bone(BoneRole.Head)!.Position;
        m_RagdolledHipPosition = hip.Position;
        var isOnBack = hip.Forward.Y > 0;
        Gather();
        m_RagdollingEndTime = Clock.GameTime;
        m_IsTold = false;
        body.Enabled = true;
        body.Set(isOnBack ? GameConstsAnime.c_GetUpFromBack : GameConstsAnime.c_GetUpFromBelly, true);
        body.Play(
            isOnBack ? GameConstsAnime.c_AnimeStand_up_from_back_3 : GameConstsAnime.c_AnimeStand_up_from_belly_2,
            layer: GameConstsAnime.c_LayerGetuP);
        Change(RagdollState.blendToAnim);
    }

    private void EndGetUp()
    {
        if (state != RagdollState.waintEndAnimated)
            return;
        m_Animator.Alive()?.Set(GameConstsAnime.c_GetUpFromBelly, false);
        m_Animator.Alive()?.Set(GameConstsAnime.c_GetUpFromBack, false);
        Change(RagdollState.animated);
        OnRagdollEnd?.Invoke();
    }

    /// <summary>
    /// Moves the soldier's root below the lying body, and turns it so that the animation of getting up begins in the same
    /// direction.
    /// </summary>
    private void StandWhereHeLay(Animator pBody, SceneObject pHip)
    {
        var place = Position + m_RagdolledHipPosition - pHip.Position;
        var above = place with { Y = m_RagdolledHipPosition.Y + k_Sunk };
        Position = Probe.Ray(above, -Vector3.UnitY, k_Sky, GameLayers.Scenery, out var ground, triggers: false)
            ? ground.Point
            : place;
        var lay = Vectors.AlongGround(m_RagdolledHeadPosition - m_RagdolledFeetPosition);
        var lies = Vectors.AlongGround(pBody.Bone(BoneRole.Head)!.Position - FeetOf(pBody));
        Rotation = Rotations.FromTo(lies, lay) * Rotation;
    }

    /// <summary>Lifts the body back onto the ground if it was pressed through it.</summary>
    private void RaiseFromGround()
    {
        m_lastTimeUpdateFixed = Clock.GameTime;
        if (m_RagdolledHip is not { } hip)
            return;
        var down = -Vector3.UnitY;
        if (Probe.Ray(hip.Position, down, k_Sky, GameLayers.Scenery, out _, triggers: false)
            || !Probe.Ray(
                hip.Position + Vector3.UnitY * k_Sky, down, 2 * k_Sky, GameLayers.Scenery, out var ground, triggers: false))
            return;
        hip.Position = ground.Point + Vector3.UnitY * 0.2f;
        foreach (var body in m_Rigidbodys)
            body.Velocity = Vector3.Zero;
    }

    private void RpcSyncPosition(Vector3 pPostion, Quaternion pRotation, Vector3 pPostionHip, Quaternion pRotationHip)
    {
        if (IsServer)
            return;
        Object.SetPose(pPostion, pRotation);
        m_RagdolledHip.Alive()?.SetPose(pPostionHip, pRotationHip);
    }
}
