namespace Ironvale.Performance;

/// <summary>Sets how many frames a second the program aims at.</summary>
public sealed class KvFixedFPS : Component
{
    public int m_MaxFPS { get; set; } = 60;

    protected override void OnFirstFrame() => GameLoop.FramesPerSecond = m_MaxFPS;
}
