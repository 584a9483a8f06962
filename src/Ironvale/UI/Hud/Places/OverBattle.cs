namespace Ironvale.UI.Hud;

/// <summary>What lies over a battle on the screen, the most important first. Each kind gives way to those before it.</summary>
public enum OverBattle
{
    /// <summary>Parts of the match's display that stay where they are: the score, the goals, buttons and radars.</summary>
    Display,

    /// <summary>A health bar over a vehicle. Nothing else gives way to it.</summary>
    HealthBar,

    /// <summary>What the player's thumbs hide on a touch screen.</summary>
    Thumb,

    /// <summary>The large message.</summary>
    Announcement,

    /// <summary>The short messages.</summary>
    News,

    /// <summary>The name of who destroyed the player.</summary>
    Killer,

    /// <summary>An arrow above a target or place that the player has to find, and what the arrow points at.</summary>
    Guide,

    /// <summary>The points for a kill.</summary>
    Points,

    /// <summary>An arrow at the edge of the screen.</summary>
    EdgeArrow,

    /// <summary>An arrow of the training that points at a part of the screen.</summary>
    LessonArrow,

    /// <summary>A player's name over the tank.</summary>
    Name,

    /// <summary>A ring on the ground that the player has to find.</summary>
    Ring,

    /// <summary>A card with instructions of the training.</summary>
    Lesson,

    /// <summary>An advice on the battlefield.</summary>
    Advice,
}
