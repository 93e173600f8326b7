#pragma warning disable CS8981 // templates know it by this name
namespace Varno.Game;

/// <summary>A marker in the colour of whoever holds it.</summary>
public sealed class pvp_event : Component
{
    [TemplateField] public ParticleSystem Hexagon = null!, Pole = null!, Stars = null!;
}
