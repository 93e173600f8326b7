namespace Varno.Content.Heroes;

/// <summary>Like her colleague, but she lets nobody come near.</summary>
public class Sinopa : Cobalt
{
    protected override void Report()
    {
        Surround();
        Pay();
    }
}
