namespace Varno.Battle;

/// <summary>Hears the events of a hero's motions.</summary>
public partial class CharacterAnimatonEvent : Component, IHeroModel;
