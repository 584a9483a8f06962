using Ironvale.Engine.UI;
using Ironvale.Services;

namespace Ironvale.Tutorial;

/// <summary>
/// Shows the steps of a tutorial one after the other. It is a component of their canvas, which is switched off until a tutorial
/// begins.
/// </summary>
public sealed class TutorialManager : Component
{
    private int m_currentIndex;
    private int m_currentStep;

    /// <summary>Whether the object stays when another scene is loaded.</summary>
    public bool m_DontDestroyOnLoad { get; set; }

    public tutorialItem[] m_Tutorial { get; set; } = [];

    public tutorialItem getCurrentTutorialItem => m_Tutorial[m_currentIndex];

    /// <summary>Whether the last step is done.</summary>
    public bool IsEnd => m_currentStep >= getCurrentTutorialItem.m_steps.Length;

    /// <summary>The step that is shown; null before the first one and after the last one.</summary>
    public UITutorial? Shown => IsEnd || !Current.Object.Active ? null : Current;

    private UITutorial Current => getCurrentTutorialItem.m_steps[m_currentStep];

    public void Show(int pIndex, int pCurrentStep)
    {
        foreach (var step in m_Tutorial.SelectMany(static item => item.m_steps))
            step.tutorialManager = this;
        Object.Require<Canvas>().Enabled = true;
        if (!IsEnd && (m_currentIndex != pIndex || m_currentStep != pCurrentStep))
            Current.Object.Active = false;
        m_currentStep = pCurrentStep;
        m_currentIndex = pIndex;
        Current.Object.Active = true;
        AnalyticsManager.TutorialStart(getCurrentTutorialItem.m_ID);
    }

    /// <summary>Ends the present step and shows the next one.</summary>
    public void Next()
    {
        if (IsEnd)
            return;
        var item = getCurrentTutorialItem;
        AnalyticsManager.TutorialStep(item.m_ID, m_currentStep);
        Current.Object.Active = false;
        m_currentStep++;
        if (IsEnd)
            AnalyticsManager.TutorialComplete(item.m_ID);
        else
            Current.Object.Active = true;
    }

    /// <summary>Skips steps that the player doesn't need, or goes back to one that the player has to do again.</summary>
    public void MoveBy(int pCount)
    {
        Current.Object.Active = false;
        m_currentStep += pCount;
        Current.Object.Active = true;
    }

    protected override void OnCreated()
    {
        if (m_DontDestroyOnLoad)
            Object.SurviveSceneLoads();
    }
}
