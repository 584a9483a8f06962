using Ironvale.Combat.Control;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Keeps the focus on a panel for whoever uses keys or a pad: soon after it appears, and again whenever the focus got lost.
/// </summary>
public sealed class UISelectOnInput : Component
{
    private const float k_waitSeconds = 0.2f;
    private const float k_lostSeconds = 0.25f;
    private const float k_restSeconds = 0.4f;

    [Authored] private SceneObject? m_default;
    private SceneObject? m_lastSelected;
    private SceneObject? m_chosen;
    private bool m_objectSelected;
    private double m_since;
    private double m_restUntil;

    /// <summary>What gets the focus when the panel remembers nothing else.</summary>
    public SceneObject? selectedObject
    {
        get => m_default;
        set
        {
            m_default = value;
            EvaluteSelected();
        }
    }

    /// <summary>Whether the panel remembers what had the focus when it was hidden.</summary>
    public bool saveLastSelectedObject { get; set; } = true;

    /// <summary>Whether it has given the focus since the panel appeared. Clear it to have the focus chosen anew.</summary>
    [NotAuthored]
    public bool objectSelected
    {
        get => m_objectSelected;
        set
        {
            m_objectSelected = value;
            m_since = Clock.RealTime;
        }
    }

    /// <summary>Set while the panel is covered.</summary>
    [NotAuthored] public bool stopAutoSelection { get; set; }

    // Keys reach nothing without a focus either, so they count like a pad.
    private static bool NeedsFocus => MyInputManager.s_InputMod || UiInput.ShowsFocus;

    private static bool HasFocus => Focus.Current is { ActiveInTree: true };

    /// <summary>Chooses what gets the focus next: what is remembered, else the default.</summary>
    public void EvaluteSelected() => m_chosen = m_lastSelected.Alive() ?? m_default;

    public void ForgetLastSelected()
    {
        m_lastSelected = null;
        EvaluteSelected();
    }

    /// <summary>Whether keys that were pressed for something else may still be on their way.</summary>
    public bool IsWaitingForRest => Clock.RealTime < m_restUntil;

    /// <summary>
    /// Called as the panel opens over a match or after one: whoever is still firing must not press anything here, so nothing gets
    /// the focus until the keys have rested for a moment.
    /// </summary>
    public void WaitForRest() => m_restUntil = Clock.RealTime + k_restSeconds;

    /// <summary>The player has asked for the panel, and may answer at once.</summary>
    public void EndRest() => m_restUntil = 0;

    /// <summary>What is remembered may be hidden by now, like an answer that another question had.</summary>
    public void SelectItem() => Focus.Set(m_chosen is { ActiveInTree: false } ? m_default : m_chosen);

    protected override void OnEnabled()
    {
        objectSelected = false;
        EvaluteSelected();
    }

    protected override void OnFrame()
    {
        if (IsWaitingForRest)
        {
            // Whoever still drives would go to other buttons.
            if (UiInput.Actions is { Submit.IsHeld: true } or { Cancel.IsHeld: true } or { Move.IsHeld: true })
                WaitForRest();
            return;
        }
        if (stopAutoSelection || !NeedsFocus || (objectSelected && HasFocus))
            return;
        // Whoever opened a list by mouse may choose by keys.
        if (Focus.Current?.GetInAncestors<Dropdown>() is { IsOpen: true })
        {
            objectSelected = true;
            return;
        }
        // Who presses Enter first of all wants what the panel offers first, unless the press has just closed what lay above.
        var isSubmitting = !HasFocus && UiInput.Actions is { Submit.WasPressed: true, HasSubmitted: false };
        // A panel that has just appeared may still be filling, and a focus on its way may still arrive.
        if (Clock.RealTime - m_since < (objectSelected ? k_lostSeconds : k_waitSeconds))
            return;
        // Giving the same object the focus again is to tell its listeners again.
        if (Focus.Current == m_chosen)
            Focus.Set(null);
        objectSelected = true;
        SelectItem();
        if (isSubmitting)
            Focus.Submit(UiInput.Actions);
    }

    /// <summary>Called as the panel is covered or hidden.</summary>
    public void RememberSelected()
    {
        // Back, the bar at the top and what lies below a box have it too, but they aren't the panel's.
        if (saveLastSelectedObject && NeedsFocus)
            m_lastSelected = IsOwn(Focus.Current) ? Focus.Current : null;
    }

    protected override void OnDisabled()
    {
        // A covered panel has lost the focus already.
        if (!stopAutoSelection)
            RememberSelected();
    }

    private bool IsOwn(SceneObject? focused)
    {
        for (var above = focused; above is not null; above = above.Parent)
        {
            if (above == Object)
                return true;
        }
        return false;
    }
}
