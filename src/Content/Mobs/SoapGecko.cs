namespace Varno.Content.Mobs;

/// <summary>Walks on floors, walls and ceilings, and is so smooth that no shot finds it by itself.</summary>
public class SoapGecko : Crawler
{
    protected override void OnCreated()
    {
        base.OnCreated();
        AllowAutoAim = false;
    }
}
