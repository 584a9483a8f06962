using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// A place that the player has to hold, with a ring on the ground. While the player is outside the ring or destroyed, the
/// countdown of the level's goal stops. Arrows lead back into the ring. While the player is inside, no arrows lead anywhere.
/// </summary>
internal sealed class HeldPlace : Singleton<HeldPlace>
{
    private const float MessageSeconds = 4;

    private static readonly Texture Ring = Goal.PaintRing("held place", width: 0.03f);

    private SceneObject arrow = null!;

    /// <summary>Whether the level has such a place and the player is in it.</summary>
    public static bool IsHeld => Instance is { } place && GameManager.OwnTank is { m_Instance.Position: var own }
        && Vector3.Distance(own, place.Position with { Y = own.Y }) < place.Radius;

    /// <summary>The radius of the ring in metres.</summary>
    public float Radius { get; private init; }

    /// <param name="middle">The middle of the ring, on the ground.</param>
    /// <param name="radius">The radius of the ring in metres.</param>
    public static void Place(Vector3 middle, float radius)
    {
        var place = new SceneObject("Held place") { Position = middle };
        Goal.AddRing(place, Ring, radius);
        var arrow = MissionArrow.OfPlace.Place(middle, parent: place);
        arrow.Active = false;
        place.Add(new HeldPlace { Radius = radius, arrow = arrow });
    }

    protected override void OnFrame()
    {
        if (GameManager.Instance is not { rulesProcessor: SinglePlayerRulesProcessor rules } match
            || rules.objectives is not [TimedObjective goal, ..] || GameManager.OwnTank is not { } own)
            return;
        // Nobody holds the place while the player waits for the tank's return, but no arrow can lead anywhere. After the decision
        // the clock stops too, so that it stands when the next attempt begins.
        if (!own.IsAlive || match.IsDecided)
        {
            goal.m_MustCountDown = false;
            return;
        }
        goal.m_MustCountDown = IsHeld;
        if (goal.m_MustCountDown != arrow.Active)
            return;
        arrow.Active = !goal.m_MustCountDown;
        var message = Strings.GetValue("Campaign.ClockStands");
        if (arrow.Active)
            WindowsManager.TellNews(message, MessageSeconds);
        else
            WindowsManager.TakeBack(message);
    }
}
