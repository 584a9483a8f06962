namespace Ironvale.Tutorial;

/// <summary>One tutorial.</summary>
/// <param name="m_ID">What the statistics call it.</param>
/// <param name="m_steps">In their order, each on an object of its own that is inactive at first.</param>
public sealed record tutorialItem(string m_ID, UITutorial[] m_steps);
