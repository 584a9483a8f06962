namespace Ironvale.Performance;

/// <summary>Sets the program's frame rate when the scene starts.</summary>
public sealed class KvFixedFPS : Component
{
    public int m_MaxFPS { get; set; } = 60;

    protected override void OnFirstFrame() => GameLoop.FramesPerSecond = m_MaxFPS;
}
