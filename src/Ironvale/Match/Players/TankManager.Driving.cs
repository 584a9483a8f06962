using Ironvale.Combat.Control;

namespace Ironvale.Match;

/// <summary>Enables and disables a tank, and switches it between its player and a bot.</summary>
public sealed partial class TankManager
{
    /// <summary>Seconds that a client's last shots may need to reach the server.</summary>
    private const float k_OnTheWay = 0.5f;

    private double m_StoppedAt = double.NegativeInfinity;

    public enum LandState { Patrol, Hold }

    /// <summary>
    /// On the server: whether the tank could fire now or a moment ago. A client learns later than the server that its tank is
    /// destroyed or that the round is over, so its last shots are still accepted.
    /// </summary>
    internal bool CouldFire => (m_enabledMoviment && IsAlive) || !Clock.HasPassed(m_StoppedAt, k_OnTheWay);

    /// <summary>
    /// On the server: the game time at which the tank could first move since it last appeared. It is infinite until then, and
    /// negative infinity for a vehicle that the map places without a player.
    /// </summary>
    internal double CameAt { get; private set; } = double.NegativeInfinity;

    /// <summary>The area in which a bot may drive, seen from above: x and z.</summary>
    public Rect maxBound
    {
        get;
        set
        {
            field = value;
            behaviorTree?.Set(GameConsts.c_Behavior_MaxBound, value);
        }
    }

    public LandState landState
    {
        get;
        set
        {
            field = value;
            behaviorTree?.Set(GameConsts.c_Behavior_State, (int)value);
        }
    }

    /// <summary>Lets the tank take part in the match, with or without the ability to move.</summary>
    public void Enable(bool canMove)
    {
        if (canMove)
            EnableMoviment();
        m_LandVehicle?.Enable();
        m_botMove?.Enable();
        ChooseListener();
    }

    public void Disable()
    {
        DisableMoviment();
        autoFire?.CancelAutoFire();
        m_LandVehicle?.Disable();
        m_botMove?.Disable();
        ChooseListener();
    }

    public void EnableMoviment()
    {
        CameAt = Math.Min(CameAt, Clock.GameTime);
        m_enabledMoviment = true;
        ChooseDriver();
        if (!m_IsBot && IsOurs)
            m_Instance.Get<MyInput>()?.MakeVisibleInvisibleTouchBtns();
        GameManager.Instance?.ExecuteAfterTime(1, () =>
        {
            if (m_enabledMoviment && m_LandVehicle.IsAlive())
                m_LandVehicle.DustTrail(true);
        });
    }

    public void DisableMoviment()
    {
        if (m_enabledMoviment)
            m_StoppedAt = Clock.GameTime;
        m_enabledMoviment = false;
        ChooseDriver();
        if (m_LandVehicle is { } vehicle)
        {
            vehicle.m_MovementInputValue = vehicle.m_TurnInputValue = 0;
            vehicle.m_TurretVInputValue = vehicle.m_TurretHInputValue = 0;
            vehicle.DustTrail(false);
        }
        if (!m_IsBot)
            m_Instance.Get<MyInput>()?.MakeInvisibleTouchBtns();
    }

    /// <summary>Lets a bot drive the tank, because its player has lost the connection.</summary>
    public void ChangeControlToBot() => ChangeControl(toBot: true);

    public void ChangeControlBackToPlayer() => ChangeControl(toBot: false);

    private void ChangeControl(bool toBot)
    {
        m_IsBot = toBot;
        m_botMove?.configBotOrPlayer(toBot);
        ChooseDriver();
    }

    /// <summary>Lets either the player or the behaviour tree drive the tank, and neither while it may not move.</summary>
    private void ChooseDriver()
    {
        if (m_PlayMove is not null)
            m_PlayMove.enableMoviment = m_enabledMoviment && !m_IsBot;
        if (behaviorTree is null || m_LandVehicle is not { HasAuthority: true })
            return;
        if (m_enabledMoviment && m_IsBot)
            behaviorTree.Start();
        else
            behaviorTree.Stop();
    }

    private void ChooseListener()
    {
        if (!m_IsBot)
            AudioManager.Instance?.ConfigureAudioListener();
    }
}
