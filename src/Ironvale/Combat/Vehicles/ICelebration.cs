namespace Ironvale.Combat.Vehicles;

/// <summary>A unit that can celebrate.</summary>
public interface ICelebration
{
    /// <param name="level">
    /// How much the unit celebrates. Below 2 it only uses its voice; from 2 on, soldiers who don't man a gun also play an
    /// animation.
    /// </param>
    void Celebrate(byte level);

    void CancelCelebration();
}
