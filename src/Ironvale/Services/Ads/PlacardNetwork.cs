using Ironvale.Content.Panels.Rewards;
using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>Shows a placard with a countdown in place of a video, so that all that videos are offered for can be tried.</summary>
public sealed class PlacardNetwork(string name) : AdNetwork
{
    private bool m_isLoaded;

    public override string Name => name;

    public override bool IsLoaded => m_isLoaded;

    public override void Load() => m_isLoaded = true;

    /// <summary>It opens with the next frame: whoever asked for it may first close the panel that offered it.</summary>
    public override void Show(Action<AdResult, string> ended)
    {
        m_isLoaded = false;
        GameLoop.Post(() => PlacardPanel.Open(finished => ended(finished ? AdResult.Finished : AdResult.Skipped, "")));
    }
}
