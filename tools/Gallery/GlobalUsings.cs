global using System.Numerics;
global using Ironvale.Audio;
global using Ironvale.Engine.Graphics;
global using Ironvale.Engine.Maths;
global using Ironvale.Engine.Objects;
global using Ironvale.Events;
global using Ironvale.Localisation;
