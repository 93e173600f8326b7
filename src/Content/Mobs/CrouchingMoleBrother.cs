namespace Varno.Content.Mobs;

/// <summary>EM078. The Mole Brother who only crouches where he is, and bumps into whoever trips over him.</summary>
public class CrouchingMoleBrother : MoleBrother;
