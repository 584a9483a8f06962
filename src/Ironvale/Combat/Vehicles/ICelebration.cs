namespace Ironvale.Combat.Vehicles;

/// <summary>A unit that can celebrate.</summary>
public interface ICelebration
{
    /// <param name="level">How much the unit celebrates: below 2 only with its voice, from 2 on also with an animation.</param>
    void Celebrate(byte level);

    void CancelCelebration();
}
