using static Varno.Game.VarnoMaterialProperty;

namespace Varno.Game;

/// <summary>Lets one part of a model come and go by itself.</summary>
public sealed class CharacterMaterialChildPass : Component
{
    private CharacterMaterial? parent;
    private Renderer _renderer = null!;
    private int _tween = -1;

    public PropertyBlock Mpb { get; set; } = null!;

    public void Init(Renderer renderer, PropertyBlock mpb, CharacterMaterial parent) => (_renderer, Mpb, this.parent) = (renderer, mpb, parent);

    public void Appear(float time) => Dissolve(DissolveStart, DissolveEnd, time);
    public void Disappear(float time) => Dissolve(DissolveEnd, DissolveStart, time);

    private void Dissolve(float from, float to, float time)
    {
        EndTween();
        if (time <= 0)
        {
            SceneObject.IsOn = to == DissolveEnd;
            return;
        }
        Show(from);
        SceneObject.IsOn = true;
        _tween = Tweens.Value(SceneObject, from, to, time, Show).OnComplete(() =>
        {
            _tween = -1;
            RestoreBlock();
        }).Id;
    }

    private void Show(float value)
    {
        Mpb.Set(i_DissolveValue, value);
        _renderer.SetProperties(Mpb);
    }

    /// <summary>The block is for the whole model, which has not gone.</summary>
    private void RestoreBlock()
    {
        if (Exists(parent)) parent.UpdateProperty(false);
    }

    private void EndTween()
    {
        Tweens.Cancel(_tween);
        _tween = -1;
    }

    protected override void OnDisabled()
    {
        if (_tween == -1) return;
        EndTween();
        RestoreBlock();
    }
}
