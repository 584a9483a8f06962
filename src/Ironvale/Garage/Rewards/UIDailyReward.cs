using Ironvale.Profile;

namespace Ironvale.Garage.Rewards;

/// <summary>Where players open their boxes.</summary>
public sealed class UIDailyReward : Component
{
    /// <summary>What the boxes are made of.</summary>
    [NotAuthored] public MaterialEnum materialEnum { get; set; }

    /// <summary>Whether a video is offered first.</summary>
    [NotAuthored] public bool showVideoReward { get; set; }
}
