/*
 * Lends the panel's UISelectOnInput another default control while enabled and gives the earlier
 * one back when disabled; that component moves the focus itself, in a later frame.
 */
namespace Ironvale.UI.Framework;

/// <summary>Changes the panel's default focus while a part of the panel is shown.</summary>
public sealed class UISelectOnInputProxy : Component
{
    private SceneObject? m_default;
    private SceneObject? m_previous;
    private bool m_isDriving;

    /// <summary>The component that sets the panel's focus.</summary>
    public UISelectOnInput m_UISelectOnInputRef { get; set; } = null!;

    public SceneObject? selectedObject
    {
        get => m_default;
        set
        {
            m_default = value;
            if (IsRunning)
                EvaluteSelected();
        }
    }

    public bool m_SaveLastSelectedObject { get; set; } = true;

    public void EvaluteSelected()
    {
        var keeper = m_UISelectOnInputRef;
        // Only the first call saves the earlier default; a repeated call from the setter would
        // save this component's own control instead.
        if (!m_isDriving)
        {
            m_previous = keeper.selectedObject;
            m_isDriving = true;
        }
        keeper.saveLastSelectedObject = m_SaveLastSelectedObject;
        keeper.selectedObject = m_default;
        // The focus is chosen again after 0.2 seconds, even if a control has it now; a remembered
        // control still precedes the default.
        keeper.objectSelected = false;
    }

    protected override void OnEnabled() => EvaluteSelected();

    protected override void OnDisabled()
    {
        m_UISelectOnInputRef.selectedObject = m_previous;
        m_previous = null;
        m_isDriving = false;
    }
}
