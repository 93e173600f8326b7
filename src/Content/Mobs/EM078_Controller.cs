namespace Varno.Content.Mobs;

/// <summary>The Mole Brother who only crouches where he is, and bumps into whoever trips over him.</summary>
public class EM078_Controller : EM070_Controller;
