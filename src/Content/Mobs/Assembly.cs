namespace Varno.Content.Mobs;
