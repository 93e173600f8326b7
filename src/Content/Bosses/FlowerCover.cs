namespace Varno.Content.Bosses;

/// <summary>How somebody fades into a wall: its flowers come over him, and then only a petal moves now and then.</summary>
public sealed class FlowerCover : Component
{
    [Part("Petals")] private readonly ParticleSystem _petals = null!;

    protected override void OnCreated() => PartAttribute.Fill(this);

    public void ActiveEffect(CharacterMaterial? look, bool hides, float seconds)
    {
        FxManager.Instance.Play("fxuse_tapp_pattern", Transform.Position, Quaternion.Identity);
        if (hides) look?.Disappear(null, seconds);
        else look?.Appear(null, seconds);
        Stays(hides);
    }

    /// <summary>Somebody is behind it.</summary>
    public void Stays(bool hides)
    {
        if (hides) _petals.Play();
        else _petals.Stop();
    }
}
