namespace Ironvale.Tutorial;

/// <param name="m_ID">The tutorial's name in the statistics.</param>
/// <param name="m_steps">The steps in their order. Each is on an object of its own, which is inactive at first.</param>
public sealed record tutorialItem(string m_ID, UITutorial[] m_steps);
