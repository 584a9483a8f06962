/*
 * Lists the idle animations for the base to show, where Animation_int picks the one that plays.
 */
namespace Ironvale.Gallery.Exhibits;

public class SoldierIdling : SoldierStrips
{
    public override string About => "what soldiers do while nothing happens";

    /// <summary>
    /// The values 1 to 9 belong to the names beside them. StandUp sets no value, and the last three
    /// strips keep the usual turn instead of 155 degrees.
    /// </summary>
    protected override IReadOnlyList<Strip> Strips =>
    [
        new(2, "Idle_CrossedArms", ("Animation_int", 1)) { Turn = 155 },
        new(2, "Idle_HandOnHips", ("Animation_int", 2)) { Turn = 155 },
        new(2, "Idle_CheckWatch", ("Animation_int", 3)) { Turn = 155 },
        new(2, "Idle_SexyDance", ("Animation_int", 4)) { Turn = 155 },
        new(2, "Idle_Smoking", ("Animation_int", 5)) { Turn = 155 },
        new(2, "Salute", ("Animation_int", 6)) { Turn = 155 },
        new(2, "Idle_WipeMouth", ("Animation_int", 7)) { Turn = 155 },
        new(2, "Idle_LeaningAgaintWall", ("Animation_int", 8)),
        new(2, "Idle_SittingOnGround", ("Animation_int", 9)),
        new(2, "StandUp"),
    ];
}
