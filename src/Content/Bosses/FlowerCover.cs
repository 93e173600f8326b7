namespace Varno.Content.Bosses;

/// <summary>How somebody fades into a wall: its flowers come over him, and then only a petal moves now and then.</summary>
public sealed class FlowerCover : Component
{
    [Part("Petals")] private readonly ParticleSystem _petals = null!;

    protected override void OnCreated() => PartAttribute.Fill(this);

    public void ActiveEffect(CharacterMaterial? look, bool hides, float seconds)
    {
        FxManager.Instance.Play("fxuse_tapp_pattern", Transform.Position, Quaternion.Identity);
        if (hides)
        {
            look?.Disappear(null, seconds);
            _petals.Play();
        }
        else
        {
            look?.Appear(null, seconds);
            _petals.Stop();
        }
    }
}
