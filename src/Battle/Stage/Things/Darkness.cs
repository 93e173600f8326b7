namespace Varno.Battle;

/// <summary>Lies over a room without light. Whoever fights stands before it and is seen, and each hero brings a light of his own for the ground.</summary>
public sealed class Darkness : Component
{
    private const float Reach = 2.7f;

    private readonly Dictionary<VarnoCharacter, SceneObject> _lights = [];
    private Bounds _room;

    protected override void OnStarted() => _room = SceneObject.Get<SpriteRenderer>()!.Bounds;

    protected override void OnFrame()
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 at = hero.Transform.Position;
            bool isHere = at.X > _room.Min.X && at.X < _room.Max.X && at.Y > _room.Min.Y && at.Y < _room.Max.Y;
            if (isHere == _lights.ContainsKey(hero)) continue;
            if (isHere) _lights[hero] = Light(hero);
            else if (_lights.Remove(hero, out SceneObject? light)) Remove(light);
        }
    }

    /// <summary>A round place around him where darkness ends.</summary>
    internal static SceneObject Light(VarnoCharacter hero)
    {
        var light = new SceneObject(nameof(SpriteMask));
        light.Transform.SetParent(hero.Transform, false);
        light.Transform.Position = hero.AimPosition;
        light.Add<SpriteMask>().Radius = Reach;
        return light;
    }
}
