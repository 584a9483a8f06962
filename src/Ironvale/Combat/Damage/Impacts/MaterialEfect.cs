namespace Ironvale.Combat.Damage;

/// <summary>The material of an object, which decides the effect of a hit.</summary>
public enum MaterialEfect
{
    defaultMat = 0,
    Metal = 1,
    Ground = 2,
    Water = 3,
    Alive = 4,
    shield = 5,
}
