namespace Varno.Content.Mobs;

/// <summary>A later ant: new thread, old plan.</summary>
public class EM190_Controller : EM092_Controller;
