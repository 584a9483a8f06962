namespace Ironvale.Combat.Vehicles;

/// <summary>Somebody who can be glad.</summary>
public interface ICelebration
{
    /// <param name="level">0 for not at all, from 2 on with his whole body.</param>
    void Celebrate(byte level);

    void CancelCelebration();
}
