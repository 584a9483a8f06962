using Ironvale.Engine.UI;

namespace Ironvale.Tutorial;

/// <summary>Makes parts of a panel ignore clicks and keys while this object, a step of the tutorial, is shown.</summary>
public sealed class UITutorialDisableGroup : Component
{
    public UiGroup? m_CanvasGroup { get; set; }

    public UiGroup?[] m_CanvasGroupArray { get; set; } = [];

    protected override void OnEnabled() =>
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, () => Allow(false)));

    protected override void OnDisabled() => Allow(true);

    private void Allow(bool isAllowed)
    {
        foreach (var group in m_CanvasGroupArray.Append(m_CanvasGroup))
        {
            if (group.IsAlive())
                group.Interactable = isAllowed;
        }
    }
}
