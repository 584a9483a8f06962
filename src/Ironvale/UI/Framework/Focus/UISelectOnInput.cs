using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Sets the focus on a panel for players who use keys or pads: soon after the panel appears, and whenever the focus is lost.
/// </summary>
public sealed class UISelectOnInput : Component
{
    private const float k_waitSeconds = 0.2f;
    private const float k_lostSeconds = 0.25f;

    private SceneObject? m_default;
    private SceneObject? m_lastSelected;
    private SceneObject? m_chosen;
    private bool m_objectSelected;
    private double m_since;

    /// <summary>The control that gets the focus if the panel doesn't remember another one.</summary>
    public SceneObject? selectedObject
    {
        get => m_default;
        set
        {
            m_default = value;
            EvaluteSelected();
        }
    }

    /// <summary>Whether the panel remembers the focused control when it is hidden or covered.</summary>
    public bool saveLastSelectedObject { get; set; } = true;

    /// <summary>
    /// Whether this component has set the focus since the panel appeared. Set it to false to have the focus chosen again.
    /// </summary>
    public bool objectSelected
    {
        get => m_objectSelected;
        set
        {
            m_objectSelected = value;
            m_since = Clock.RealTime;
        }
    }

    /// <summary>Whether this component sets no focus, because the panel is covered.</summary>
    public bool stopAutoSelection => WindowsManager.IsCovered(Object);

    // Whether the player uses a pad or keys, which both need a focus.
    private static bool NeedsFocus => MyInputManager.s_InputMod || UiInput.ShowsFocus;

    private static bool HasFocus => Focus.Current is { ActiveInTree: true };

    /// <summary>Chooses the control that gets the focus next: the remembered one, otherwise the default.</summary>
    public void EvaluteSelected() => m_chosen = m_lastSelected.Alive() ?? m_default;

    public void ForgetLastSelected()
    {
        m_lastSelected = null;
        EvaluteSelected();
    }

    /// <summary>Keeps the panel without a focus while it ignores presses that are meant for the match.</summary>
    public UIStrayPresses Guard => Object.Get<UIStrayPresses>() ?? Object.Add<UIStrayPresses>();

    /// <summary>Sets the focus. If the remembered control is hidden now, the default one gets it.</summary>
    public void SelectItem() => Focus.Set(m_chosen is { ActiveInTree: false } ? m_default : m_chosen);

    protected override void OnEnabled()
    {
        objectSelected = false;
        EvaluteSelected();
    }

    protected override void OnFrame()
    {
        if (Guard.IsWaiting || stopAutoSelection || !NeedsFocus || (objectSelected && HasFocus))
            return;
        // An open drop-down list keeps the focus, so that a player who opened it with the mouse can choose with keys.
        if (Focus.Current?.GetInAncestors<Dropdown>() is { IsOpen: true })
        {
            objectSelected = true;
            return;
        }
        // If the first key is Enter, it also presses the control that gets the focus, unless the same press has just closed a
        // dialog above the panel.
        var isSubmitting = !HasFocus && UiInput.Actions is { Submit.WasPressed: true, HasSubmitted: false };
        // A panel that has just appeared may still create its controls, and another component may still set the focus.
        if (Clock.RealTime - m_since < (objectSelected ? k_lostSeconds : k_waitSeconds))
            return;
        // The focus is removed first, so that the control's listeners are called again.
        if (Focus.Current == m_chosen)
            Focus.Set(null);
        objectSelected = true;
        SelectItem();
        if (isSubmitting)
            Focus.Submit(UiInput.Actions);
    }

    /// <summary>Lets the player type in a field, which keeps the focus.</summary>
    public void Edit(InputField field)
    {
        objectSelected = true;
        field.BeginEditing();
    }

    /// <summary>Remembers the focused control. Called when the panel is covered or hidden.</summary>
    public void RememberSelected()
    {
        // The back button, the top bar and controls below a dialog don't belong to the panel, so they aren't remembered.
        // A click gives the focus, too, so that keys go on where the mouse was used last.
        if (saveLastSelectedObject)
            m_lastSelected = IsOwn(Focus.Current) ? Focus.Current : null;
    }

    protected override void OnDisabled()
    {
        // A covered panel has already remembered its focus.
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
