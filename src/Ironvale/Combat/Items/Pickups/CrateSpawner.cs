namespace Ironvale.Combat.Items;

/// <summary>
/// The place of the crates that will fall from the sky while a round is played. So far no map has one, and none fall.
/// </summary>
public sealed class CrateSpawner : Singleton<CrateSpawner>
{
    public bool isSpawnerActive { get; private set; }

    public void ActivateSpawner() => isSpawnerActive = true;

    public void DeactivateSpawner() => isSpawnerActive = false;
}
