namespace Ironvale.Combat.Damage;

/// <summary>What a thing that can be hit is made of.</summary>
public enum MaterialEfect
{
    defaultMat = 0,
    Metal = 1,
    Ground = 2,
    Water = 3,
    Alive = 4,
    shield = 5,
}
