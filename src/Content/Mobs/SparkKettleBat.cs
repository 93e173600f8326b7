namespace Varno.Content.Mobs;

/// <summary>A Kettle Bat that drips sparks. They fly around its spout as long as it is full.</summary>
public class SparkKettleBat : KettleBat
{
    [Part("Sparks")] private readonly ParticleSystem _sparks = null!;

    protected override void OnGone()
    {
        base.OnGone();
        _sparks.Stop();
    }

    protected override void Ready()
    {
        base.Ready();
        _sparks.Play();
    }

    protected override void Pour()
    {
        base.Pour();
        _sparks.Stop();
    }
}
