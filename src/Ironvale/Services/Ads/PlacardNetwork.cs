using Ironvale.Content.Panels.Rewards;
using Ironvale.Engine.Services;

namespace Ironvale.Services;

/// <summary>
/// Shows a placard with a countdown instead of a video. It stands in for a network that delivers real videos, so that everything
/// the game offers for watching a video can be tried.
/// </summary>
/// <param name="name">The name under which the game finds the network.</param>
/// <param name="seconds">How long each placard takes.</param>
public sealed class PlacardNetwork(string name, int seconds = PlacardNetwork.LengthOfVideo) : AdNetwork
{
    private const int LengthOfVideo = 6;

    private bool m_isLoaded;

    public override string Name => name;

    public override bool IsLoaded => m_isLoaded;

    public override void Load() => m_isLoaded = true;

    /// <summary>
    /// Opens the placard in the next frame, since the caller may still have to close the panel that offered the video.
    /// </summary>
    public override void Show(Action<AdResult, string> ended)
    {
        m_isLoaded = false;
        GameLoop.Post(() => PlacardPanel.Open(seconds, finished => ended(finished ? AdResult.Finished : AdResult.Skipped, "")));
    }
}
