namespace Varno.Content.Mobs;

/// <summary>Shoots from where it sticks, and never lets go.</summary>
public class EM165_Controller : EM194_Controller
{
    public EM165_Controller() => DisToCloseAtk = 0;

    public override void SetFloatParameter(float value) { }
}
