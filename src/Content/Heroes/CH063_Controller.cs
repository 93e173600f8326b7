namespace Varno.Content.Heroes;

/// <summary>Like her colleague, but she lets nobody come near.</summary>
public class CH063_Controller : CH039_Controller
{
    protected override void Report()
    {
        Surround();
        SummonLink();
        Pay();
    }
}
