using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Framework;

/// <summary>
/// Protects a player who is still fighting when a panel opens by itself. Until the player has pressed nothing for a moment, or
/// could look at the panel for a while, its buttons are faint, no click reaches them, and keys and pads get no focus there. A
/// player who goes on firing even then still presses nothing (<see cref="UiInput.AwaitPause"/>). Keys that have no other use in a
/// battle always count (<see cref="KvExButton.key"/>).
/// </summary>
public sealed class UIStrayPresses : Component
{
    private const double k_restSeconds = 0.4;

    // A player who taps a button to fire presses it again within this time.
    private const double k_tapSeconds = 0.9;

    private const double k_longestSeconds = 2.5;
    private const float k_faint = 0.3f;

    private double m_since = double.NegativeInfinity;
    private double m_until = double.NegativeInfinity;

    /// <summary>The group with the panel's buttons; null if only the focus waits.</summary>
    public UiGroup? m_Buttons { get; set; }

    /// <summary>Whether the panel always opens by itself. Otherwise, code that opens it calls <see cref="Begin"/>.</summary>
    public bool m_OpensByItself { get; set; }

    public bool IsWaiting => Clock.RealTime < m_until;

    public void Begin()
    {
        m_since = Clock.RealTime;
        m_until = m_since + k_restSeconds;
        NotePresses();
        ShowButtons();
    }

    /// <summary>Ends the protection, because the player has opened the panel on purpose.</summary>
    public void End()
    {
        m_until = double.NegativeInfinity;
        UiInput.AwaitPause(0);
        ShowButtons();
    }

    protected override void OnEnabled()
    {
        if (m_OpensByItself)
            Begin();
    }

    protected override void OnFrame()
    {
        if (IsWaiting)
            NotePresses();
        ShowButtons();
    }

    private void NotePresses()
    {
        // Nobody moves the pointer to a new button sooner than that.
        if (Clock.RealTime < m_since + k_restSeconds)
            UiInput.AwaitPause(k_tapSeconds);
        var actions = UiInput.Actions;
        // A click on a button, such as the one that leaves the battle, is no shot.
        var clicked = UiInput.Pointer.HasPressedWidget ? 0
            : Math.Max(Mouse.Get(MouseButton.Left).PressedAt, TouchScreen.TouchedAt);
        var tapped = Math.Max(actions.Submit?.PressedAt ?? 0, clicked);
        var isFiring = GameManager.OwnTank?.m_PlayMove?.playerInput?.PlayerActions is { AnyButtonInUse: true };
        var isHeld = Mouse.IsHeld() || TouchScreen.Touches.Count > 0
            || actions is { Submit.IsHeld: true } or { Cancel.IsHeld: true } or { Move.IsHeld: true };
        var rested = Math.Max(
            tapped + k_tapSeconds, isFiring ? Clock.RealTime + k_tapSeconds : isHeld ? Clock.RealTime + k_restSeconds : 0);
        m_until = Math.Min(Math.Max(m_until, rested), m_since + k_longestSeconds);
    }

    private void ShowButtons()
    {
        m_Buttons?.TakesPointer = !IsWaiting;
        m_Buttons?.Alpha = IsWaiting ? k_faint : 1;
    }
}
