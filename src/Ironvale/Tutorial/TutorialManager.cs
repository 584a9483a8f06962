using Ironvale.Engine.UI;
using Ironvale.Services;

namespace Ironvale.Tutorial;

/// <summary>
/// Shows the steps of a tutorial one at a time. It sits on their canvas, which is switched off until a tutorial begins.
/// </summary>
public sealed class TutorialManager : Component
{
    private int m_currentIndex;
    private int m_currentStep;

    /// <summary>Whether it stays when another scene is loaded.</summary>
    public bool m_DontDestroyOnLoad { get; set; }

    public tutorialItem[] m_Tutorial { get; set; } = [];

    public tutorialItem getCurrentTutorialItem => m_Tutorial[m_currentIndex];

    /// <summary>Whether the last step is done.</summary>
    public bool IsEnd => m_currentStep >= getCurrentTutorialItem.m_steps.Length;

    /// <summary>Null before the first step and after the last one.</summary>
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

    /// <summary>The shown step is done.</summary>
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

    /// <summary>Leaves out what the player needn't do.</summary>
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
