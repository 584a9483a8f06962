using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>
/// Makes the upper ends of ramps the goals of a battle's player who is down in a gorge or quarry. Tanks fall in easily, and the ramps
/// are hard to see from below.
/// </summary>
internal sealed class WayOut : Component
{
    private SceneObject exits = null!;

    /// <param name="places">The upper ends of the ramps.</param>
    public static void Place(IReadOnlyList<Vector3> places)
    {
        if (places.Count == 0)
            return;
        var exits = new SceneObject("Exits", active: false);
        foreach (var place in places)
            new SceneObject("Exit", exits) { Position = place }.Add<MissionMark>();
        new SceneObject("Guide").Add(new WayOut { exits = exits });
    }

    protected override void OnFrame() => exits.Active =
        GameManager.OwnTank is { IsAlive: true, m_Instance.Position: var place } && FirmGround.IsLow(place);
}
