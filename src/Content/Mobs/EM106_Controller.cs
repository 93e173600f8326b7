namespace Varno.Content.Mobs;

/// <summary>A Lid Crab with a louder lid.</summary>
public class EM106_Controller : EM027_Controller;
